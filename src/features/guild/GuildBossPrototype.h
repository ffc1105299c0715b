/*
 * Adds number, rewards and health to what a boss battle's row already holds.
 */
#pragma once

#include "battle/sim/BossBattlePrototype.h"

namespace game {

struct GuildBossPrototype : BossBattlePrototype {
  int BossId = Read("id");
  std::vector<int> Reward01 = Read("rewards");
  int64_t BossHp = Read("bossHp");
};

}  // namespace game
