/*
 * Describes a row of the race table, keyed by Race.
 */
#pragma once

#include "battle/sim/UnitEnums.h"
#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct RacePrototype : engine::Row {
  Race Id = Read("id");
  std::string LocKey = Read("locKey");
  // Uses LocKey, which must therefore be declared before it.
  std::string LocKeySingular = Read("locKeySing", LocKey);
};

extern Table<RacePrototype, Race> Races;

}  // namespace game
