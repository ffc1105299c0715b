/*
 * Describes the rows of the squad slot table, whose fields are read from their columns while a row
 * is being constructed.
 */
#pragma once

#include "data/ResourceType.h"
#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct SquadSlotPrototype : engine::Row {
  std::string Id = Read("id");
  int LevelUnlock = Read("levelUnlock");
  int SkipCost = Read("skipCost");
  ResourceType SkipCurrency = Read("skipCurrency");
};

extern Table<SquadSlotPrototype> SquadSlots;

const SquadSlotPrototype* FindSquadSlot(std::string_view id);

}  // namespace game
