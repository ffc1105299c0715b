#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct DailyTotalRewardPrototype : engine::Row {
  int Id = Read("id");  // main: the chapter number. Daily: the reward index; only row 1 is used
  int RequiedNum = Read("requiedNum");
  std::vector<int> Rewards = Read("rewards");
};

extern Table<DailyTotalRewardPrototype> DailyTotalRewardDatas;

}  // namespace game
