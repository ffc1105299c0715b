#pragma once

#include "battle/sim/AbstractBattlePrototype.h"

namespace game {

struct RougeGuildBossPrototype : AbstractBattlePrototype {
  int ID = Read("id");
  int BossId = Read("bossId");
  // Which enemy is the boss: 1 the enemy tower, 2 the enemy hero, which then enters the battle at its start.
  int BossType = Read("bossType");
  int SoulPoint = Read("soulPoint");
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
  std::string EnemyAi = Read("enemyAi");
  std::string PlayerSpawnBuffs = Read("playerSpawnBuffs");
  std::string EnemySpawnBuffs = Read("enemySpawnBuffs");
  std::string BossHp = Read("bossHp");
  std::vector<int> EquipId = Read("equipId");
  int EquipLevel = Read("equipLevel");
};

}  // namespace game
