#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct TowerChallengeRewardPrototype : engine::Row {
  int Id = Read("id");
  std::vector<int> Rewards = Read("rewards");
  // Seconds after startTime during which the goal can be reached and claimed.
  int LimitTime = Read("limitTime");
  int RequiredFloor = Read("requiredFloor");
};

extern Table<TowerChallengeRewardPrototype> TowerChallengeRewardDatas;

}  // namespace game
