#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct EndLessModeRankPrototype : engine::Row {
  int Id = Read("id");
  std::vector<int> RankPercent = Read("rankPercent");
  std::vector<int> Rewards01 = Read("rewards01");
  std::vector<int> Rewards02 = Read("rewards02");
  std::vector<int> Rewards03 = Read("rewards03");
  std::vector<int> Rewards04 = Read("rewards04");
  std::vector<int> Rewards05 = Read("rewards05");
  std::vector<int> Rewards06 = Read("rewards06");
};

extern Table<EndLessModeRankPrototype> EndLessModeRankDatas;

// By level, players belong to six groups. One that the row leaves out has what the fifth has.
const std::vector<int>& RewardsOfGroup(const EndLessModeRankPrototype& row, int group);

}  // namespace game
