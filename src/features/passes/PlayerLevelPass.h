#pragma once

#include "features/passes/PassRewards.h"

class LevelBattleTokenInfo;

namespace game {

struct LevelPassPrototype;
struct Price;

// Rewards for the player's levels, once he has begun to collect them:
// PlayerData::Get().Record<PlayerLevelPass>().
struct PlayerLevelPass : PassRewards {
  static constexpr int Product = 9996;  // the second row; the pass for the story brings it, too

  static Price PriceToBegin();

  void Load(const ::LevelBattleTokenInfo& pass);

  PrizeState GetRewardState(const LevelPassPrototype& step, bool isAdvance) const;
  bool IsHasRewardCanGet() const;

  bool IsDiamond = false;  // he has begun
};

}  // namespace game
