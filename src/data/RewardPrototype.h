/*
 * Groups the reward entries under one id, by which RewardDatas finds them.
 */
#pragma once

#include "data/RewardParam.h"
#include "data/Table.h"

namespace game {

struct RewardPrototype : engine::Row {
  int Id = Read("id");
  std::vector<RewardParam> RewardParams = Read("rewardPara");
};

extern Table<RewardPrototype> RewardDatas;

}  // namespace game
