#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct SystemPrototype : engine::Row {
  int Id = Read("id");
  std::vector<int> Para = Read("para");
};

extern Table<SystemPrototype> SystemDatas;

// 0 when there is none. A row is named once, where its rule is: who needs it asks there (LevelUp::CapAt).
int SystemPara(int rowId, int place = 0);

}  // namespace game
