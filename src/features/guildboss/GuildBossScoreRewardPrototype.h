/*
 * Pairs a score threshold, Integral, with the reward rows that a player may take after reaching
 * it.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GuildBossScoreRewardPrototype : engine::Row {
  int Id = Read("id");
  int Integral = Read("integral");
  std::vector<int> Rewards = Read("rewards");
};

extern Table<GuildBossScoreRewardPrototype> GuildBossScoreRewardPrototypeDatas;

}  // namespace game
