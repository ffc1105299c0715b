#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct TreePrototype : engine::Row {
  int Id = Read("id");
  int ExpNum = Read("expNum");
  std::vector<int> RewardId = Read("rewardId");
  std::vector<int> LevelRewardId = Read("levelRewardId");
  std::vector<int> Cost = Read("cost");
};

extern Table<TreePrototype> TreePrototypeDatas;

}  // namespace game
