#pragma once

#include "battle/sim/driver/PickupType.h"
#include "engine/core/OrderedMap.h"
#include "engine/io/Json.h"

namespace game {

// The player's stock of what battles drop: PlayerData::Get().Record<PickupInventory>().
class PickupInventory {
 public:
  int GetPickupCount(PickupType type) const { return m_Counts.ValueOr(type, 0); }
  // Adds so many, or takes them away; never below 0.
  void UpdatePickupInventory(PickupType type, int count);
  // False when there is none.
  bool ConsumeInventoryItem(PickupType type);

  // {"ChallengeLife": 3}
  engine::Json ToJson() const;
  static PickupInventory FromJson(const engine::Json& json);

 private:
  engine::OrderedMap<PickupType, int> m_Counts;
};

}  // namespace game
