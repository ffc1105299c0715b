#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

// What it costs to use a unit's ability, again and again. Goes into the row of the unit.
struct UnitAbilityCostPrototype : engine::Row {
  std::string Unit = Read("unit");
  std::vector<int> Cost = Read("cost");
};

extern Table<UnitAbilityCostPrototype, std::string> UnitAbilityCosts;

}  // namespace game
