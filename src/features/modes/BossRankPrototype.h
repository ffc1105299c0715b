/*
 * Reads one boss rank row: an id and two number lists.
 */
#pragma once

#include "engine/io/Row.h"

namespace game {

struct BossRankPrototype : engine::Row {
  int Id = Read("id");
  std::vector<int> RankPercent = Read("rankPercent");
  std::vector<int> Reward01 = Read("reward01");
};

}  // namespace game
