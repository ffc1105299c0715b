/*
 * Keeps the merchant's stock: draws goods by chance, prices them, renews them and saves them as
 * JSON. GenerateNewMerchantInventory fills the shelves one after another through PickItem, and
 * each pick is filtered against what already lies in DailyItems. Validate should run before the
 * stock is shown, since it replaces goods whose time is up or whose prototype is null. Whether the
 * player can pay is for the callers to check before they call Refresh or BuySlot.
 */
#include "features/older/merchant/MerchantTracking.h"

#include "battle/sim/UnitPrototype.h"
#include "data/EscalatingCost.h"
#include "data/GameConfig.h"
#include "data/PickByWeight.h"
#include "data/PlayerLevelPrototype.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "features/older/OlderPrice.h"
#include "features/older/UnitsOffSale.h"
#include "features/older/merchant/MerchantItemPrototype.h"
#include "features/older/merchant/MerchantSlotPrototype.h"
#include "features/oldmaps/UnitCardUtils.h"
#include "foundation/TimeUtils.h"
#include "model/KeptOnDevice.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "platform/NotificationsManager.h"

namespace game {

using engine::Json;

namespace {

const KeptRecord<MerchantTracking> kept("MerchantStock");

const LocalReminder freeCards([] {
  const auto& settings = GameConfig::Get().Notifications;
  if (settings.SendFreeCardsAvailable && PlayerData::Get().Record<MerchantTracking>().HasFreeItems())
    NotificationsManager::ScheduleLocalNotification(settings.FreeCardNotificationSeconds,
                                                    settings.FreeMerchantCardsLocKeys);
});

MerchantTracking& Stock() {
  return PlayerData::Get().Record<MerchantTracking>();
}

// Keys match in any case, and the first match wins. The result points into arguments and lasts no
// longer than they do.
const std::vector<std::string>* FindValues(const StringUtils::KeyValues& arguments, std::string_view wanted) {
  for (const auto& [key, values] : arguments)
    if (engine::Equals(key, wanted, engine::Case::Ignored)) return &values;
  return nullptr;
}

float FirstNumber(const StringUtils::KeyValues& arguments, std::string_view wanted) {
  const auto* values = FindValues(arguments, wanted);
  return values && !values->empty() ? engine::ParseNumber<float>(values->front(), 0) : 0;
}

// "multRange=0.5,1.5" is any number between them.
float DrawMultiplier(const StringUtils::KeyValues& arguments) {
  const auto* range = FindValues(arguments, "multRange");
  // 0 stands for no multiplier; where one is applied, anything below 1 is raised to 1.
  if (!range || range->size() != 2) return 0;
  // The bounds may come in either order.
  const auto [low, high] =
      std::minmax({engine::ParseNumber<float>(range->at(0), 0), engine::ParseNumber<float>(range->at(1), 0)});
  return std::lerp(low, high, static_cast<float>(RandomUtil::NextDouble()));
}

// Tries first for a unit that isn't in stock and, unless the row names a race itself, for a race
// that isn't there either. If that finds none, units in stock are allowed again. The result may
// still be null.
const UnitPrototype* DrawUnit(const MerchantItemPrototype& row) {
  StringUtils::KeyValues filters = row.RewardArgs;
  std::vector<const UnitPrototype*> excludes = UnitsOffSale();
  const size_t offSale = excludes.size();
  std::vector<std::string> otherRaces;
  for (const MerchantItemInstance& item : Stock().DailyItems) {
    if (!item.RewardUnit) continue;
    excludes.push_back(item.RewardUnit);
    otherRaces.push_back("!" + engine::NameOf(item.RewardUnit->Race));
  }
  if (!otherRaces.empty() && !FindValues(filters, "race")) filters.emplace_back("race", otherRaces);
  if (const UnitPrototype* unit = UnitCardUtils::PickUnit(filters, excludes)) return unit;
  // Drops the units in stock, which were added last, and keeps those off sale. The race filter
  // stays.
  excludes.resize(offSale);
  return UnitCardUtils::PickUnit(filters, excludes);
}

}  // namespace

// --- One of the goods ---

MerchantItemInstance::MerchantItemInstance(const MerchantItemPrototype& row,
                                           const MerchantSlotPrototype* slot)
    : Prototype(&row),
      Slot(slot),
      StartAtLevel(PlayerData::Get().PlayerLevel()),
      m_CostMultiplier(DrawMultiplier(row.CostArgs)),
      m_RewardMultiplier(DrawMultiplier(row.RewardArgs)) {
  if (row.RewardType == CostRewardType::unit) RewardUnit = DrawUnit(row);
}

// The prototype is tested first because CostAmount dereferences it.
bool MerchantItemInstance::IsInvalid() const {
  return !Prototype || CostAmount().Kind == ERewardType::Invalid ||
         (Prototype->RewardType == CostRewardType::unit && !RewardUnit);
}

// An invalid item counts as sold, so it can't be bought and doesn't hold up the reset after the
// last purchase.
bool MerchantItemInstance::Sold() const {
  return IsInvalid() || PurchaseCount >= Prototype->Inventory;
}

Price MerchantItemInstance::CostAmount() const {
  const MerchantItemPrototype& row = *Prototype;
  if (row.EscalatingCost.empty()) {
    const auto currency = row.CostType == CostRewardType::gold     ? ResourceType::gold
                          : row.CostType == CostRewardType::gem    ? ResourceType::gem
                          : row.CostType == CostRewardType::energy ? ResourceType::energy
                                                                   : ResourceType::none;
    // A cost of 200 with a multiplier of 1.25 gives 250; a multiplier of 0.8 counts as 1 and gives
    // 200.
    return OlderPrice(currency,
                      engine::RoundToInt(std::max(1.f, m_CostMultiplier) * static_cast<float>(row.Cost)));
  }
  // The purchases so far pick the step, so the price may change with each one.
  Price price = OlderPrice(row.EscalatingCost, PurchaseCount);
  // For xp the price can also grow with the level: at level 16 a costK of 0.5 gives 4 times the
  // amount, so 50 becomes 200.
  const float power = row.RewardType == CostRewardType::xp ? FirstNumber(row.RewardArgs, "costK") : 0;
  if (power > 0)
    price.Amount = engine::RoundToLong(std::pow(static_cast<float>(PlayerData::Get().PlayerLevel()), power) *
                                       static_cast<float>(price.Amount));
  return price;
}

int MerchantItemInstance::RewardAmount() const {
  const MerchantItemPrototype& row = *Prototype;
  if (row.RewardType != CostRewardType::xp)
    return engine::RoundToInt(std::max(1.f, m_RewardMultiplier) * static_cast<float>(row.Reward));
  // A part of what the player needs for the next level.
  const int needed = PlayerLevelDatas[PlayerData::Get().PlayerLevel()].XpToLevelUp();
  // An xpOfLevel of 0.25 with 800 needed gives 200; without that argument it is 0.
  return engine::RoundToInt(FirstNumber(row.RewardArgs, "xpOfLevel") * static_cast<float>(needed));
}

// The unit and the multipliers were drawn by chance and have to be saved, or the goods would
// change when loaded. What is unset or 0 is left out.
Json MerchantItemInstance::ToJson() const {
  Json json = Json::NewObject();
  if (Prototype) json.Set("id", Prototype->Id);
  if (Slot) json.Set("slot", Slot->Id);
  if (Seen) json.Set("seen", true);
  if (PurchaseCount != 0) json.Set("pAmt", PurchaseCount);
  json.Set("startLvl", StartAtLevel);
  if (RewardUnit) json.Set("rUnit", RewardUnit->Id);
  if (m_CostMultiplier > 0) json.Set("cK", m_CostMultiplier);
  if (m_RewardMultiplier > 0) json.Set("rK", m_RewardMultiplier);
  return json;
}

// An id that isn't in the table leaves Prototype null; Validate then removes the item and draws
// another for its shelf.
MerchantItemInstance::MerchantItemInstance(const Json& saved)
    : Prototype(MerchantItems.Find(saved.Text("id"))),
      Slot(MerchantSlots.Find(saved.Text("slot"))),
      RewardUnit(Units.Find(saved.Text("rUnit"))),
      Seen(saved.Bool("seen")),
      PurchaseCount(saved.Int("pAmt")),
      StartAtLevel(saved.Int("startLvl", 1)),
      m_CostMultiplier(saved.Float("cK")),
      m_RewardMultiplier(saved.Float("rK")) {}

// --- The shelves ---

void MerchantTracking::GenerateNewMerchantInventory() {
  const auto& settings = GameConfig::Get().Merchant;
  ClearAll();
  if (!settings.Enabled) return;
  // Milliseconds from a setting in seconds: 3600 becomes 3600000. With 0 the goods don't age.
  RefreshAt = settings.ResetTimerEnabled
                  ? TimeUtils::GetServerTimeMS() + static_cast<int64_t>(settings.ResetTimer * 1000)
                  : 0;
  // Free shelves have a row each, so there can't be more of them than rows; paid ones have none.
  for (int i = 0; i < std::min(settings.FreeSlots, MerchantSlots.Size()); ++i) PickItem(&MerchantSlots.At(i));
  for (int i = 0; i < PaidExtraSlots; ++i) PickItem(nullptr);
}

// If no row qualifies, the shelf stays empty.
void MerchantTracking::PickItem(const MerchantSlotPrototype* slot) {
  const MerchantItemPrototype* row = PickByWeight(GetAvailableItems(slot), &MerchantItemPrototype::Weight);
  if (row) DailyItems.emplace_back(*row, slot);
}

// Rejects a row that is in stock or shares a non-empty group with an item there, then one outside
// the level or rarity bounds, which are inclusive. Items in DailyItems need a prototype here,
// because their group is read.
std::vector<const MerchantItemPrototype*> MerchantTracking::GetAvailableItems(
    const MerchantSlotPrototype* slot) const {
  const auto& settings = GameConfig::Get().Merchant;
  const int lowest = slot ? slot->MinRarity : settings.PurchasedRarityMin;
  const int highest = slot ? slot->MaxRarity : settings.PurchasedRarityMax;
  const int level = PlayerData::Get().PlayerLevel();
  return MerchantItems.FindAll([&](const MerchantItemPrototype& row) {
    const bool isThere = std::ranges::any_of(DailyItems, [&](const MerchantItemInstance& item) {
      return item.Prototype == &row || (!row.GroupId.empty() && item.Prototype->GroupId == row.GroupId);
    });
    if (isThere || level < row.LevelMin || row.LevelMax < level) return false;
    if (row.Rarity < lowest || highest < row.Rarity) return false;
    if (row.RewardType != CostRewardType::unit) return true;
    // Drawn only to see whether the row can offer a unit that isn't in stock; the item draws its
    // own later.
    const UnitPrototype* unit = DrawUnit(row);
    return unit && !HasExistingUnit(*unit);
  });
}

void MerchantTracking::Validate() {
  const bool isOld = RefreshAt != 0 && !TimeUtils::IsAhead(RefreshAt);
  // A renewal by time brings the reset price back to its start; refilling an empty stock doesn't.
  if (isOld) ResetCostIndex = 0;
  if (isOld || DailyItems.empty()) GenerateNewMerchantInventory();
  // The shelves are gathered first, because PickItem appends to DailyItems and could invalidate a
  // loop over it. The items are erased before picking, because GetAvailableItems reads their
  // prototypes.
  std::vector<const MerchantSlotPrototype*> emptied;
  for (const MerchantItemInstance& item : DailyItems)
    if (!item.Prototype) emptied.push_back(item.Slot);
  std::erase_if(DailyItems, [](const MerchantItemInstance& item) { return !item.Prototype; });
  for (const MerchantSlotPrototype* slot : emptied) PickItem(slot);
}

// An empty stock passes all_of too. Unlike Refresh, this renewal doesn't raise ResetCostIndex.
void MerchantTracking::CheckForPurchaseBasedReset() {
  if (GameConfig::Get().Merchant.FreeResetOnPurchaseAll &&
      std::ranges::all_of(DailyItems, &MerchantItemInstance::Sold))
    GenerateNewMerchantInventory();
}

Price MerchantTracking::ResetCost() const {
  return OlderPrice(GameConfig::Get().Merchant.SkipResetCostTable, ResetCostIndex);
}

void MerchantTracking::Refresh() {
  GenerateNewMerchantInventory();
  ++ResetCostIndex;
}

Price MerchantTracking::BuySlotCost() const {
  return OlderPrice(GameConfig::Get().Merchant.PurchaseSlotCostId, BuyCostIndex);
}

bool MerchantTracking::CanBuySlot() const {
  return PaidExtraSlots < GameConfig::Get().Merchant.MaxPaidSlots;
}

// Checks neither the price nor CanBuySlot itself. The count and the price index rise together, and
// the new shelf gets its item at once if one qualifies.
void MerchantTracking::BuySlot() {
  ++PaidExtraSlots;
  ++BuyCostIndex;
  PickItem(nullptr);
  PlayerData::Get().Record<PlayerHistoryTracking>().IncrementTrackedInfo(
      TrackedInfoKey::MerchantSlotUnlocked);
}

// Sold comes first, as it keeps CostAmount from an item without a prototype.
bool MerchantTracking::HasFreeItems() const {
  return std::ranges::any_of(DailyItems,
                             [](const auto& item) { return !item.Sold() && item.CostAmount().Amount == 0; });
}

// Compares base ids, so two units with the same base count as one.
bool MerchantTracking::HasExistingUnit(const UnitPrototype& unit) const {
  return std::ranges::any_of(DailyItems, [&](const MerchantItemInstance& item) {
    return item.RewardUnit && item.RewardUnit->BaseUnitId() == unit.BaseUnitId();
  });
}

Json MerchantTracking::ToJson() const {
  Json inventory = Json::NewList();
  for (const MerchantItemInstance& item : DailyItems) inventory.Add(item.ToJson());
  return Json::NewObject({{"buyCostIndex", BuyCostIndex},
                          {"resetCostIndex", ResetCostIndex},
                          {"paidExtraSlots", PaidExtraSlots},
                          {"refreshAt", RefreshAt},
                          {"inventory", inventory}});
}

MerchantTracking MerchantTracking::FromJson(const Json& saved) {
  MerchantTracking tracking;
  tracking.BuyCostIndex = saved.Int("buyCostIndex");
  tracking.ResetCostIndex = saved.Int("resetCostIndex");
  // A limit below the saved count takes effect here: 4 saved shelves with a limit of 3 become 3,
  // while BuyCostIndex stays.
  tracking.PaidExtraSlots = std::min(saved.Int("paidExtraSlots"), GameConfig::Get().Merchant.MaxPaidSlots);
  tracking.RefreshAt = saved.Long("refreshAt");
  if (GameConfig::Get().Merchant.Enabled)
    tracking.DailyItems = saved.ListOf<MerchantItemInstance>("inventory");
  return tracking;
}

}  // namespace game
