#pragma once

#include <vector>

#include "protocol/MessageNames.h"
#include "ui/RewardTrack.h"

namespace game {

struct LevelPassPrototype;
struct Price;

// Rewards for the player's levels, once he has begun to collect them:
// PlayerData::Get().Record<PlayerLevelPass>().
struct PlayerLevelPass {
  // Products that bring the second reward of each level.
  static constexpr int Premium = 9996, TravelPass = 9997;

  static Price PriceToBegin();

  void Load(const ::LevelBattleTokenInfo& pass);
  void HandleReceiveReward(int id);

  PrizeState GetRewardState(const LevelPassPrototype& step, bool isAdvance) const;
  bool IsHasRewardCanGet() const;
  bool IsPlayerReceiveAll() const;

  bool IsDiamond = false;   // he has begun
  bool IsRecharge = false;  // he has the second row
  std::vector<int> ReceiveId, ReceiveSeniorId;
};

}  // namespace game
