#pragma once

#include "battle/sim/AbstractBattlePrototype.h"
#include "data/Table.h"

namespace game {

struct PvPBattlePrototype : AbstractBattlePrototype {
  std::vector<std::string> RewardTypes = Read("rewardTypes");
  std::vector<int> RewardAmounts = Read("rewardAmounts");
  std::vector<std::string> RewardArguments = Read("rewardArgumenets");
  int RewardLossXp = Read("rewardLossXp");
};

extern Table<PvPBattlePrototype, std::string> PvPBattles;

}  // namespace game
