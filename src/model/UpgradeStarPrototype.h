#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct UpgradeStarPrototype : engine::Row {
  int Id = Read("id");
  // Star that the same-unit material must have; 0: no same-unit material.
  int SameUnitStar = Read("sameUnitStar");
  // Star that the first camp material must have; 0: no first camp material.
  int SameCamp1Star = Read("sameCamp1Star");
  // Star that the second camp material must have; 0: no second camp material.
  int SameCamp2Star = Read("sameCamp2Star");
  int NeedPlayerLevel = Read("needPlayerLevel");
};

extern Table<UpgradeStarPrototype> UpgradeStarDatas;

}  // namespace game
