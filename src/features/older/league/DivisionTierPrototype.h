#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct DivisionPrototype;

// What the places from one to another bring in a division.
struct DivisionTierPrototype : engine::Row {
  std::string Id = Read("id");
  std::string DivisionId = Read("division");
  int RangeStart = Read("rangeStart");
  int RangeEnd = Read("rangeEnd");
  int DivisionMove = Read("divisionMove");  // so many divisions up; below 0 down
  std::string ChestId = Read("chest");
  int RewardAmount = Read("rewardAmount");
  std::string RewardType = Read("rewardType");
  std::string RewardArg = Read("rewardArg");

  // Where the player goes from there; none when there is no such division.
  const DivisionPrototype* DivisionAfter() const;
};

extern Table<DivisionTierPrototype, std::string> DivisionTiers;

}  // namespace game
