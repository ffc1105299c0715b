#pragma once

#include "battle/sim/PassiveBuff.h"
#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

// The buffs that a unit has from the start.
struct BuffTablePrototype : engine::Row {
  BuffTablePrototype();

  std::string Id = Read("id");
  std::vector<PassiveBuff> Buffs;
};

extern Table<BuffTablePrototype, std::string> BuffTables;

}  // namespace game
