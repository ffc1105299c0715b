/*
 * Extends the common battle row with the rewards of a league opponent and declares their table.
 */
#pragma once

#include "battle/sim/AbstractBattlePrototype.h"
#include "data/GameConfig.h"
#include "data/Table.h"

namespace game {

// An opponent in the older league.
struct PvPBattlePrototype : AbstractBattlePrototype {
  // Runs after the base has been built, so the name from GameConfig replaces whatever EnemyAi
  // held.
  PvPBattlePrototype() { EnemyAi = GameConfig::Get().PvPAIName; }

  std::vector<std::string> RewardTypes = Read("rewardTypes");
  std::vector<int> RewardAmounts = Read("rewardAmounts");
  std::vector<std::string> RewardArguments = Read("rewardArgumenets");
  int RewardLossXp = Read("rewardLossXp");
};

extern Table<PvPBattlePrototype, std::string> PvPBattles;

}  // namespace game
