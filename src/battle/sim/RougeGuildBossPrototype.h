#pragma once

#include "battle/sim/BossBattlePrototype.h"
#include "data/Table.h"

namespace game {

struct RougeGuildBossPrototype : BossBattlePrototype {
  int ID = Read("id");
  int BossId = Read("bossId");
  // Which enemy is the boss: 1 the enemy tower, 2 the enemy hero, which then enters the battle at its start.
  int BossType = Read("bossType");
  int SoulPoint = Read("soulPoint");  // its lives
  std::vector<int> EquipId = Read("equipId");
  int EquipLevel = Read("equipLevel");
};

extern Table<RougeGuildBossPrototype> RougeGuildBossPrototypeDatas;

}  // namespace game
