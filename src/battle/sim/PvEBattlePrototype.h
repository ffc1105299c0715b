/*
 * Describes a battle of the PvEBattles table: its armies, starting buffs, gains, losses and
 * rewards. A row fills its members from the named columns when it is constructed, and its rewards
 * are rows of their own, nested in one column.
 */
#pragma once

#include "battle/sim/AbstractBattlePrototype.h"
#include "data/Table.h"

namespace game {

struct BattleReward : engine::Row {
  std::string Quality = Read("quality");
  int Count = Read("count");
  // A roll of 30 meets a value of 30, and 31 doesn't; 100 is met by every roll.
  int Probability = Read("probability");  // of a roll from 1 to 100, the highest that gives it
};

// Id, the key of PvEBattles, comes from AbstractBattlePrototype, whose members are initialised
// before these.
struct PvEBattlePrototype : AbstractBattlePrototype {
  std::string Title = Read("title");
  std::string EnemyArmyId = Read("enemyArmy");
  std::string PlayerBuffTable = Read("playerSpawnBuffs");
  std::string EnemyBuffTable = Read("enemySpawnBuffs");
  std::string PlayerTowerBuffTable = Read("playerTowerBuffs");
  std::string EnemyTowerBuffTable = Read("enemyTowerBuffs");
  int RewardGold = Read("rewardGold");
  int RewardVictoryPoint = Read("rewardVictoryPoint");
  int RewardExperiencePoint = Read("rewardExperiencePoint");
  int LossGold = Read("lossGold");
  int LossVictoryPoint = Read("lossVictoryPoint");
  int LossExperiencePoint = Read("lossExperiencePoint");
  std::vector<BattleReward> Rewards = Read("rewards");
  std::string RewardsRace = Read("rewardsRace");
  std::string Unit01 = Read("unit01");
  std::string Unit02 = Read("unit02");
  std::string Unit03 = Read("unit03");
  std::string Unit04 = Read("unit04");
  std::string Hero = Read("hero05");
  std::string Tower = Read("tower");
  std::vector<std::string> Formation = Read("Formation");
};

extern Table<PvEBattlePrototype, std::string> PvEBattles;

}  // namespace game
