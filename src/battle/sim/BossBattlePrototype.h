/*
 * Adds a line-up of unit, hero and tower names to the common battle row, with one Level for the
 * whole row instead of one per unit. TowerFallsAfter stays 0, so no time limit holds unless a
 * derived type overrides it.
 */
#pragma once

#include "battle/sim/AbstractBattlePrototype.h"

namespace game {

// What the battles against bosses have in common.
struct BossBattlePrototype : AbstractBattlePrototype {
  std::string Unit01 = Read("unit01");
  std::string Unit02 = Read("unit02");
  std::string Unit03 = Read("unit03");
  std::string Unit04 = Read("unit04");
  std::string Hero = Read("hero");
  std::string Tower = Read("tower");
  std::vector<std::string> Formation = Read("formation");
  int Level = Read("level");
  int Stars = Read("stars");
  std::string Difficulty = Read("difficulty");
  std::string PlayerSpawnBuffs = Read("playerSpawnBuffs");
  std::string EnemySpawnBuffs = Read("enemySpawnBuffs");
  int EnergyCost = Read("energyCost");
};

}  // namespace game
