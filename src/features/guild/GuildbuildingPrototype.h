#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GuildbuildingPrototype : engine::Row {
  int Id = Read("id");
  std::string Desc = Read("desc");
  std::string NameKey = Read("nameKey");
  std::string Icon = Read("icon");
  std::string ObjectName = Read("objectName");
};

extern Table<GuildbuildingPrototype> GuildbuildingPrototypeDatas;

}  // namespace game
