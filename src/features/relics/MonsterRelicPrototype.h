#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct MonsterRelicPrototype : engine::Row {
  int ID = Read("id");
  std::vector<int> TotalStar = Read("totalStar");        // of the suits 1 to 5
  std::vector<int> AverageLevel = Read("averageLevel");  // of the relics in the suits 1 to 5
};

extern Table<MonsterRelicPrototype> MonsterRelicDatas;

}  // namespace game
