/*
 * Describes one resource; ResourceDatas finds it by Id and is defined with the rule Replace for
 * repeated ids.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct ResourcePrototype : engine::Row {
  int Id = Read("id");
  // A row without "type" counts as type 1.
  int Type = Read("type", 1);
  std::string NameKey = Read("name");
  std::string DesKey = Read("desc");
  std::string Icon = Read("icon");
  std::vector<int> Para = Read("para");
};

extern Table<ResourcePrototype> ResourceDatas;

}  // namespace game
