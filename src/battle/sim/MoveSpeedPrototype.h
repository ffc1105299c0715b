#pragma once

#include "battle/sim/UnitEnums.h"
#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct MoveSpeedPrototype : engine::Row {
  MoveSpeed Id = Read("id");
  float Speed = Read("speed");  // along the lane, in a second
};

extern Table<MoveSpeedPrototype, MoveSpeed> MoveSpeeds;

}  // namespace game
