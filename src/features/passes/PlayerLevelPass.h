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
  static constexpr int Premium = 9996,
                       TravelPass = 9997;  // products that bring the second reward of each level

  static Price PriceToBegin();

  void Load(const ::LevelBattleTokenInfo& pass);
  void HandleReceiveReward(int id);

  PrizeState GetRewardState(const LevelPassPrototype& step, bool isAdvance) const;
  bool IsHasRewardCanGet() const;
  bool IsPlayerReceiveAll() const;
  bool IsRecharge() const;

  bool IsDiamond = false;  // he has begun
  std::vector<int> ReceiveId, ReceiveSeniorId;

 private:
  bool m_IsRecharge = false;  // as the server said at the login
};

}  // namespace game
