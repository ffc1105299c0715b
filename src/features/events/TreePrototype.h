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

// The items that can be hung on the tree, and how much one of them adds to its experience.
constexpr int TreeDecorations[] = {60003, 60004, 60005};
int ExperienceOfDecoration(int item);

}  // namespace game
