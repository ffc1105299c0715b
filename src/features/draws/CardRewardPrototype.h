#pragma once

#include "data/RewardParam.h"
#include "data/Table.h"

namespace game {

struct CardRewardPrototype : engine::Row {
  int Id = Read("id");
  int Count = Read("count");
  std::vector<RewardParam> Reward = Read("reward");
  std::vector<RewardParam> ShowReward = Read("showReward");
  int Cycle = Read("cycle");
  int Sort = Read("sort");
};

extern Table<CardRewardPrototype> CardRewardDatas;

}  // namespace game
