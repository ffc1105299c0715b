#pragma once

#include "battle/sim/UnitEnums.h"
#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct AttackRangePrototype : engine::Row {
  AttackRange Id = Read("id");
  float Range = Read("range");
  float AiValue = Read("aiValue");  // the distance that the army AI reckons with
};

extern Table<AttackRangePrototype, AttackRange> AttackRanges;

}  // namespace game
