/*
 * Reads a race's id and its two text keys from one design row.
 */
#pragma once

#include "battle/sim/UnitEnums.h"
#include "engine/io/Row.h"

namespace game {

struct RacePrototype : engine::Row {
  Race Id = Read("id");
  std::string LocKey = Read("locKey");
  std::string LocKeySingular = Read("locKeySing");
};

}  // namespace game
