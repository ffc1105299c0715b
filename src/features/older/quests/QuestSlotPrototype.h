/*
 * Describes a quest slot's row; where the row gives no rarity limits, those of GameConfig apply,
 * so the config must be there before rows are read.
 */
#pragma once

#include "data/GameConfig.h"
#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct QuestSlotPrototype : engine::Row {
  std::string Id = Read("id");
  int MinRarity = Read("minRarity", GameConfig::Get().PlayerQuests.RarityMin);
  int MaxRarity = Read("maxRarity", GameConfig::Get().PlayerQuests.RarityMax);
  std::string EscalatingCostId = Read("skippingCost");
};

extern Table<QuestSlotPrototype, std::string> QuestSlots;

}  // namespace game
