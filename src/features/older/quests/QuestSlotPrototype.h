#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct QuestSlotPrototype : engine::Row {
  std::string Id = Read("id");
  int MinRarity = Read("minRarity", 1);
  int MaxRarity = Read("maxRarity", 5);
  std::string EscalatingCostId = Read("skippingCost");
};

extern Table<QuestSlotPrototype, std::string> QuestSlots;

}  // namespace game
