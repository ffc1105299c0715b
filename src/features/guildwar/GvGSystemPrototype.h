#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GvGSystemPrototype : engine::Row {
  int Id = Read("id");
  std::vector<int> Para = Read("para");
};

extern Table<GvGSystemPrototype> GvGSystemDatas;

}  // namespace game
