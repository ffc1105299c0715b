#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct DivisionTierPrototype : engine::Row {
  std::string Id = Read("id");
  std::string DivisionId = Read("division");
  int RangeStart = Read("rangeStart");
  int RangeEnd = Read("rangeEnd");
  // Division change for the band: above 0 promotion, below 0 demotion, 0 none.
  int DivisionMove = Read("divisionMove");
  std::string ChestId = Read("chest");
  int RewardAmount = Read("rewardAmount");
  std::string RewardType = Read("rewardType");
  std::string RewardArg = Read("rewardArg");
};

extern Table<DivisionTierPrototype, std::string> DivisionTiers;

std::vector<const DivisionTierPrototype*> FindTiersInDivision(std::string_view divisionId);

}  // namespace game
