#pragma once

#include "data/ResourceType.h"
#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct TrainingSlotPrototype : engine::Row {
  std::string Id = Read("id");
  // Player level from which the slot can be unlocked; 0 means the slot is never locked.
  int LevelUnlock = Read("levelUnlock");
  int UnlockCost = Read("unlockCost");
  ResourceType UnlockCurrency = Read("unlockCurrency", game::ResourceType::gem);
  ResourceType AssignCurrency = Read("assignCurrency", game::ResourceType::gold);
  int CardCount = Read("cards");
  float TimeCardK = Read("timeCardK");
  float CostK = Read("costK");
  std::string Template = Read("prefab");
  std::string Ribbon = Read("ribbon");
  int EnergyCost = Read("energyCost");
};

extern Table<TrainingSlotPrototype> TrainingSlots;

const TrainingSlotPrototype* FindTrainingSlot(std::string_view id);

}  // namespace game
