/*
 * Describes the box of a round, found by the round as its Id, with its price in tasks and its
 * rewards.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct SevenDayBoxPrototype : engine::Row {
  int Id = Read("id");
  int RequiredTaskNum = Read("requiredTaskNum");
  std::vector<int> RewardId = Read("rewardId");
};

extern Table<SevenDayBoxPrototype> SevenDayBoxDatas;

}  // namespace game
