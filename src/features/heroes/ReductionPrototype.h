/*
 * Describes, for each unit, what its card leaves at which star; Reduction::WhatStays turns this
 * into rewards.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct ReductionParam : engine::Row {
  int Stars = Read("Stars");
  int UnitCardType = Read("unitCardType");
  int UnitCardId = Read("unitCardId");
  int UnitCardNum = Read("unitCardNum");
};

struct ReductionPrototype : engine::Row {
  int Id = Read("id");
  // Searched by Stars from the front, so of two entries with the same star the first one counts.
  std::vector<ReductionParam> ReductionMainCard = Read("reductionMainCard");
  std::vector<ReductionParam> ReductionSecondCard = Read("reductionSecondaryCard");
};

extern Table<ReductionPrototype> ReductionDatas;

}  // namespace game
