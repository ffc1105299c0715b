#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct SystemPrototype : engine::Row {
  int Id = Read("id");
  std::vector<int> Para = Read("para");
};

extern Table<SystemPrototype> SystemDatas;

// A number of the row; 0 when there is none.
int SystemPara(int rowId, int place = 0);

}  // namespace game
