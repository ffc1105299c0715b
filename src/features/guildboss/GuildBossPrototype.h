#pragma once

#include "battle/sim/BossBattlePrototype.h"
#include "data/Table.h"

namespace game {

struct GuildBossPrototype : BossBattlePrototype {
  int BossId = Read("id");
  std::vector<int> Reward01 = Read("rewards");
  int64_t BossHp = Read("bossHp");
};

extern Table<GuildBossPrototype> GuildBossPrototypeDatas;

}  // namespace game
