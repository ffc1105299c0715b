#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct SystemPrototype : engine::Row {
  int Id = Read("id");
  std::vector<int> Para = Read("para");
};

extern Table<SystemPrototype> SystemDatas;

}  // namespace game
