/*
 * Describes one step of the level pass as read from its table: the player level it requires, and
 * the rewards and icons of both rows.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct LevelPassPrototype : engine::Row {
  int Id = Read("id");
  int RequiredPlayerLevel = Read("requiredPlayerLevel");
  std::vector<int> NormalReward = Read("NormalReward");
  std::vector<int> HighReward = Read("HighReward");
  std::string NormalRewardIcon = Read("NormalRewardIcon");
  std::string HighRewardIcon = Read("HighRewardIcon");
  int Stage = Read("Stage");
};

extern Table<LevelPassPrototype> LevelPassDatas;

}  // namespace game
