/*
 * Rows of the day's ranking and its prizes; the entries of Reward01 are keys into RewardDatas.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct BossRankPrototype : engine::Row {
  int Id = Read("id");
  std::vector<int> RankPercent = Read("rankPercent");
  std::vector<int> Reward01 = Read("reward01");
};

extern Table<BossRankPrototype> BossRankDatas;

}  // namespace game
