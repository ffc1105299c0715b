#pragma once

#include <string>
#include <vector>

#include "engine/io/Json.h"
#include "model/Price.h"

namespace game {

struct MerchantItemPrototype;
struct MerchantSlotPrototype;
struct UnitPrototype;

// One of the merchant's goods.
struct MerchantItemInstance {
  // Draws a unit, if it gives cards, of a people that the merchant doesn't have yet.
  MerchantItemInstance(const MerchantItemPrototype& row, const MerchantSlotPrototype* slot);
  explicit MerchantItemInstance(const engine::Json& saved);
  engine::Json ToJson() const;

  const MerchantItemPrototype* Prototype;  // none when the table doesn't have it any more
  const MerchantSlotPrototype* Slot;       // none on a shelf that was bought
  const UnitPrototype* RewardUnit = nullptr;
  bool Seen = false;
  int PurchaseCount = 0;
  int StartAtLevel;  // of the player, when it came

  // Nobody can buy it, or no more of it.
  bool Sold() const;
  Price CostAmount() const;
  int RewardAmount() const;

 private:
  bool IsInvalid() const;

  float m_CostMultiplier, m_RewardMultiplier;  // up to 1 they change nothing
};

// What the merchant has on his shelves: PlayerData::Get().Record<MerchantTracking>().
class MerchantTracking {
 public:
  std::vector<MerchantItemInstance> DailyItems;
  int BuyCostIndex = 0, ResetCostIndex = 0;  // how often the player has bought a shelf, and new goods
  int PaidExtraSlots = 0;

  // New goods on all shelves.
  void GenerateNewMerchantInventory();
  int64_t RefreshAt = 0;  // by the server's clock: then they come by themselves; 0 is never
  // Makes sure that there are some, each of a kind that the tables have.
  void Validate();
  // Once everything is sold new goods come, if the settings say so.
  void CheckForPurchaseBasedReset();
  void ClearAll() { DailyItems.clear(); }

  Price ResetCost() const;
  // Takes nothing for it.
  void Refresh();
  Price BuySlotCost() const;
  bool CanBuySlot() const;
  void BuySlot();

  bool HasFreeItems() const;
  bool HasExistingUnit(const UnitPrototype& unit) const;

  engine::Json ToJson() const;
  static MerchantTracking FromJson(const engine::Json& saved);

 private:
  void PickItem(const MerchantSlotPrototype* slot);
  std::vector<const MerchantItemPrototype*> GetAvailableItems(const MerchantSlotPrototype* slot) const;
};

}  // namespace game
