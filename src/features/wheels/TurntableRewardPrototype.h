#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct TurntableRewardLotteryParam : engine::Row {
  int RewardPosition = Read("rewardPosition");
  int RewardWeight = Read("rewardWeight");
  int RewardIsSpecial = Read("isSpecial");
  int RewardNum = Read("rewardNum");  // how many times the slot can be drawn; 0 = without limit
};

struct TurntableRewardListParam : engine::Row {
  int SerialNumber = Read("serialNumber");
  int RewardType = Read("rewardType");
  int RewardId = Read("rewardId");
  int RewardNum = Read("rewardNum");
  int RandWeight = Read("randWeight");
};

struct TurntableRewardPrototype : engine::Row {
  int Id = Read("id");
  // Per slot, in slot order (entry k-1 for slot k).
  std::vector<TurntableRewardLotteryParam> LotteryParam = Read("lotteryPara");
  std::vector<TurntableRewardListParam> RewardListC1 = Read("rewardListC1");
  std::vector<TurntableRewardListParam> RewardListC2 = Read("rewardListC2");
  std::vector<TurntableRewardListParam> RewardListC3 = Read("rewardListC3");
  std::vector<TurntableRewardListParam> RewardListC4 = Read("rewardListC4");
  std::vector<TurntableRewardListParam> RewardListC5 = Read("rewardListC5");
  std::vector<TurntableRewardListParam> RewardListC6 = Read("rewardListC6");
  std::vector<TurntableRewardListParam> RewardListC7 = Read("rewardListC7");
  std::vector<TurntableRewardListParam> RewardListC8 = Read("rewardListC8");
  std::vector<TurntableRewardListParam> RewardListC9 = Read("rewardListC9");
  std::vector<TurntableRewardListParam> RewardListC10 = Read("rewardListC10");
  std::vector<int> Cost = Read("cost");  // of one turn

  // What may lie in a slot, counted from 1.
  const std::vector<TurntableRewardListParam>& CandidatesOf(int slot) const;
};

extern Table<TurntableRewardPrototype> TurntableRewardPrototypeDatas;

}  // namespace game
