/*
 * One design row for a card reward, filled from its named columns while the object is constructed.
 */
#pragma once

#include "data/RewardParam.h"

namespace game {

struct CardRewardPrototype : engine::Row {
  int Id = Read("id");
  int Count = Read("count");
  std::vector<RewardParam> Reward = Read("reward");
  std::vector<RewardParam> ShowReward = Read("showReward");
  int Cycle = Read("cycle");
  int Sort = Read("sort");
};

}  // namespace game
