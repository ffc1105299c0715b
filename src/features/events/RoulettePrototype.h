/*
 * Declares the rows of the roulette table, filled column by column as they are constructed: a
 * wheel with its cost, its weighted prizes and the id of another row.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct RouletteRewardParam : engine::Row {
  int RewardType = Read("rewardType");
  int RewardId = Read("rewardId");
  int RewardNum = Read("rewardNum");
  int RewardWeight = Read("rewardWeight");
  int IfSpecial = Read("ifSpecial");
};

struct RoulettePrototype : engine::Row {
  int Id = Read("id");
  int NextId = Read("nextId");
  std::vector<RouletteRewardParam> RewardList = Read("rewardListS");
  std::vector<int> Cost = Read("cost");
};

extern Table<RoulettePrototype> RoulettePrototypeDatas;

}  // namespace game
