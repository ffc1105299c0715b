/*
 * Changes the counts of pickups and turns them to and from JSON, for the record kept as "Pickups".
 */
#include "features/older/dailyevents/PickupInventory.h"

#include "model/KeptOnDevice.h"

namespace game {

static const KeptRecord<PickupInventory> kept("Pickups");

void PickupInventory::UpdatePickupInventory(PickupType type, int count) {
  // A loss for a type without an entry adds none. With 2 in stock, a count of -5 leaves an entry
  // of 0.
  if (count > 0 || m_Counts.Contains(type)) m_Counts.Set(type, std::max(GetPickupCount(type) + count, 0));
}

bool PickupInventory::ConsumeInventoryItem(PickupType type) {
  int count = GetPickupCount(type);
  if (count > 0) m_Counts.Set(type, count - 1);
  return count > 0;
}

engine::Json PickupInventory::ToJson() const {
  engine::Json json = engine::Json::NewObject();
  // Stored by the enum's name, so its numbers may change, but a renamed type no longer matches.
  for (const auto& [type, count] : m_Counts) json.Set(engine::NameOf(type), count);
  return json;
}

PickupInventory PickupInventory::FromJson(const engine::Json& json) {
  PickupInventory inventory;
  for (const auto& [name, count] : json.Members())
    inventory.m_Counts.Set(engine::ParseEnum<PickupType>(name), count.AsInt());
  return inventory;
}

}  // namespace game
