/*
 * Describes a fight on a rogue-like map: its battle, rewards, admitted heroes and environment.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct RougeBattlePrototype : engine::Row {
  int Id = Read("id");
  std::string BattleId = Read("battleId");
  std::vector<int> RewardId = Read("rewardId");
  // Offsets from the map's level, paired by index with the units of the battle's formation.
  std::vector<int> BattleLevel = Read("battleRelativelyLevel");
  std::vector<int> CanUpHero = Read("canUpHero");
  std::vector<int> EnvironmentIds = Read("EnvironmentIds");
};

extern Table<RougeBattlePrototype> RougeBattlePrototypeDatas;

}  // namespace game
