/*
 * Keeps the player's unit cards, one for each base unit. AddCards and AddUnit bring cards in, and
 * Raise spends copies to unlock or evolve one. Star totals and racial levels are computed when
 * first asked for and kept until InvalidateStarCount drops them, so a change to the cards has to
 * call it. Save writes the cards and the list of units already looked at to the device as JSON,
 * and a login step reads them back.
 */
#include "model/UnitInventory.h"

#include "battle/sim/ArmyPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "foundation/EventManager.h"
#include "foundation/LoggerHelper.h"
#include "model/KeptOnDevice.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "model/PlayerNews.h"

namespace game {

namespace {

constexpr char KeptAs[] = "OlderCards";

// Registers itself while the program starts; at the login the whole record is replaced by what the
// device has kept.
const LoginStep read(LoginStep::FirstLogin, [](PlayerData& player, const ::Init&) {
  player.Record<UnitInventory>() = UnitInventory::FromJson(KeptOnDevice::Read(player, KeptAs));
});

// Whether the unit is one that players collect, and of the race if one is given.
bool IsWanted(const UnitPrototype& unit, std::optional<Race> race) {
  // Whether a unit is collectable is asked of its base, but the race of the unit itself.
  const UnitPrototype* base = unit.BaseUnitPrototype();
  return base && base->IsCollectable && (!race || unit.Race == *race);
}

}  // namespace

std::vector<UnitInventory::Card> UnitInventory::FindUnits(UnitSelectorType selector,
                                                          const std::string& selectId, int minRarity,
                                                          int minLevel) const {
  std::vector<Card> cards;
  for (const auto& [unit, card] : m_Inventory) {
    const UnitPrototype& row = *card->Prototype();
    if (row.Rarity >= minRarity && card->Level >= minLevel && row.Matches(selector, selectId))
      cards.push_back(card);
  }
  return cards;
}

// Locked cards are in the inventory too but don't count here.
int UnitInventory::Count() const {
  int count = 0;
  for (const auto& [unit, card] : m_Inventory) count += !card->CardLocked;
  return count;
}

// --- Changes ---

UnitInventory::Card UnitInventory::AddCards(const UnitPrototype* unit, int quantity) {
  // A negative quantity changes nothing and answers null. Zero is allowed and still creates a
  // locked card for a unit that had none.
  if (quantity < 0) return nullptr;
  // The lookup inserts an empty pointer for a new unit, which the next lines fill through the
  // reference.
  Card& card = m_Inventory[unit->BaseUnitId()];
  if (!card) {
    card = std::make_shared<UnitInventoryItem>(unit);
    card->CardLocked = true;
  }
  card->AddCards(quantity);
  // The first copy lifts the star lock, which ReturnUnlockable checks. A call with zero copies
  // leaves it.
  if (quantity > 0) card->StarLocked = false;
  if (card->CanUnlock(false)) EventManager::QueueEvent(UnitCanUnlockEvent{card});
  InvalidateStarCount();
  return card;
}

// Puts a card in place of an earlier one of the same base unit, which only a higher rarity may do.
// The exception comes before any change, so the inventory stays as it was.
void UnitInventory::AddUnit(const Card& card) {
  const std::string& unit = card->Prototype()->BaseUnitId();
  if (Card earlier = FindUnit(unit)) {
    if (earlier->Rarity() >= card->Rarity())
      throw engine::InvalidOperation(
          "Unable to add unit to player inventory.  Player already has unit with base of '" + unit +
          "' of equal or higher rarity.");
    // The higher level survives: an earlier card at level 7 lifts a new one of level 5 to 7.
    card->Level = std::max(card->Level, earlier->Level);
    EventManager::QueueEvent(UnitEvolveEvent{card});
  }
  m_Inventory.Set(unit, card);
  InvalidateStarCount();
}

void UnitInventory::RemoveUnit(const std::string& baseUnitId) {
  m_Inventory.Remove(baseUnitId);
  InvalidateStarCount();
}

// Without a card the answer is no, even for an amount of 0.
bool UnitInventory::CanSpend(const UnitPrototype* unit, int amount) const {
  Card card = FindUnit(unit->BaseUnitId());
  return card && card->CardCount >= amount;
}

void UnitInventory::Spend(const UnitPrototype* unit, int amount) {
  // Checked before anything is taken, so a failed call leaves the count untouched and the count
  // can't fall below 0.
  if (!CanSpend(unit, amount))
    throw engine::InvalidOperation("[UnitInventory] Could not find, or cannot reduce [UnitPrototype: Id=" +
                                   unit->Id + "] card count below 0");
  Card card = FindUnit(unit->BaseUnitId());
  card->CardCount -= amount;
  card->LastViewedCardCount = 0;
  InvalidateStarCount();
}

// Replaces the whole inventory by an army's units, its hero and its tower. Ids that the unit table
// doesn't have are skipped. A base unit named twice makes AddUnit throw, unless the later one has
// the higher rarity.
void UnitInventory::InitFromPrototype(const ArmyPrototype& army) {
  m_Inventory.Clear();
  InvalidateStarCount();
  auto add = [this](const std::string& id, int level) {
    if (const UnitPrototype* unit = Units.Find(id)) AddUnit(std::make_shared<UnitInventoryItem>(unit, level));
  };
  // Both lists are read with the same index, so UnitLevels must be at least as long as Units.
  for (size_t i = 0; i < army.Units.size(); ++i) add(army.Units[i], army.UnitLevels[i]);
  add(army.HeroUnit, army.HeroLevel);
  add(army.TowerUnit, army.TowerLevel);
}

// Takes one step at a time: a card that can be unlocked is unlocked and not evolved in the same
// call. False means that neither was possible and nothing was spent.
bool UnitInventory::Raise(const Card& card) {
  if (card->CanUnlock(false)) {
    Spend(card->Prototype(), card->CalcUnlockCost());
    card->ProcessUnlock();
    PlayerData::Get().Record<PlayerHistoryTracking>().ResetTrackedInfo(
        TrackedInfoKey::BattlesSinceUnlockWithUnlockable);
    EventManager::QueueEvent(UnitUnlockEvent{card});
    return true;
  }
  if (!card->CanEvolve(false)) return false;
  // The cost is worked out and paid while the card is still in its old state. Spend throws before
  // the card changes if copies are missing, and it drops the kept star totals, so that they are
  // counted anew when next asked for.
  Spend(card->Prototype(), card->CalcEvolveCost());
  card->ProcessEvolve();
  EventManager::QueueEvent(UnitEvolveEvent{card});
  return true;
}

void UnitInventory::UnlockAllUnits() {
  // Hands out the copies that the next evolution costs but raises no card itself. AddCards finds
  // the existing card under its base id, so the map gets no new entry while it is walked.
  for (const auto& [unit, card] : m_Inventory)
    if (int cost = card->CalcEvolveCost(); cost > 0) AddCards(card->Prototype(), cost);
}

// --- Stars ---

int UnitInventory::StarCount() const {
  // Sums the rarity of all cards, locked ones included. An empty optional means not yet counted,
  // which keeps a real total of 0 apart from it.
  if (!m_StarCount) {
    m_StarCount = 0;
    for (const auto& [unit, card] : m_Inventory) *m_StarCount += card->Rarity();
  }
  return *m_StarCount;
}

int UnitInventory::PotentialStarCount() const {
  if (!m_PotentialStarCount) {
    m_PotentialStarCount = 0;
    for (const auto& [unit, card] : m_Inventory) *m_PotentialStarCount += card->CalcPotentialRarity();
  }
  return *m_PotentialStarCount;
}

int UnitInventory::GetRacialAblilityLevelCache(Race race) const {
  // Starts at the largest int so that the minimum works. The result is the lowest rarity among the
  // race's collectable base units, and 0 as soon as one is missing: cards of 3 and 2 stars give 2,
  // with a third unit not owned 0. A race without such units keeps the largest int.
  auto [known, isNew] = m_RacialAbilityLevel.try_emplace(race, std::numeric_limits<int>::max());
  if (!isNew) return known->second;
  for (const UnitPrototype& unit : Units) {
    if (unit.Rarity != 1 || unit.Race != race || !unit.IsCollectable) continue;
    Card card = FindUnit(unit.Id);
    known->second = std::min(known->second, card ? card->Rarity() : 0);
  }
  return known->second;
}

// All three go together, since each is derived from the cards in the inventory.
void UnitInventory::InvalidateStarCount() {
  m_StarCount.reset();
  m_PotentialStarCount.reset();
  m_RacialAbilityLevel.clear();
}

// --- What the player could do next ---

UnitInventory::Card UnitInventory::ReturnEvoleable(std::optional<Race> race) const {
  // Answers the first match in the order of the map, not the best one.
  for (const auto& [unit, card] : m_Inventory)
    if (IsWanted(*card->Prototype(), race) && card->CanEvolve(false)) return card;
  return nullptr;
}

UnitInventory::Card UnitInventory::ReturnUnlockable(std::optional<Race> race) const {
  for (const auto& [unit, card] : m_Inventory)
    if (IsWanted(*card->Prototype(), race) && !card->StarLocked && card->CanUnlock(false)) return card;
  return nullptr;
}

bool UnitInventory::HasUpgradeableCard() const {
  for (const auto& [unit, card] : m_Inventory)
    if (card->CanUpgrade(false)) return true;
  return false;
}

// Only units of rarity 1 that the player doesn't own yet and whose condition accepts the present
// star total. The answer can therefore change whenever cards do.
bool UnitInventory::IsRevealable(const UnitPrototype& unit) const {
  return unit.Rarity == 1 && unit.CanBeRevealAt(StarCount()) && !FindUnit(unit.Id);
}

const UnitPrototype* UnitInventory::ReturnRevealable(std::optional<Race> race) const {
  return Units.FindFirst(
      [&](const UnitPrototype& unit) { return (!race || unit.Race == *race) && IsRevealable(unit); });
}

bool UnitInventory::IsUnseen(const UnitPrototype& unit) const {
  return IsRevealable(unit) && std::ranges::count(m_SeenRevealable, unit.Id) == 0;
}

bool UnitInventory::HasUnseenRevealable() const {
  return Units.FindFirst([&](const UnitPrototype& unit) { return IsUnseen(unit); });
}

// Marks the race's revealable units as seen, so that HasUnseenRevealable no longer reports them.
// IsUnseen keeps an id from entering the list twice.
void UnitInventory::LookAtRevealable(Race race) {
  const size_t known = m_SeenRevealable.size();
  for (const UnitPrototype& unit : Units)
    if (unit.Race == race && IsUnseen(unit)) m_SeenRevealable.push_back(unit.Id);
  // Writes only when the list has grown, because Save also touches the device and tells
  // PlayerNews.
  if (m_SeenRevealable.size() > known) Save();
}

// --- As it is saved ---

void UnitInventory::Save() const {
  KeptOnDevice::Write(KeptAs, ToJson());
  PlayerNews::Tell();
}

engine::Json UnitInventory::ToJson() const {
  engine::Json json = engine::Json::NewObject();
  for (const auto& [unit, card] : m_Inventory) json.Set(unit, card->ToJson());
  // Stands beside the cards in the same object, so no base unit may have the id "seen".
  json.Set("seen", m_SeenRevealable);
  return json;
}

UnitInventory UnitInventory::FromJson(const engine::Json& json) {
  UnitInventory inventory;
  for (const auto& [unit, saved] : json.Members()) {
    // Skips what isn't an object, which includes the list under "seen".
    Card card = saved.IsObject() ? UnitInventoryItem::FromJson(saved) : nullptr;
    if (!card) continue;
    if (const UnitPrototype* row = card->m_Prototype; row->BaseUnitId() != unit) {
      LoggerHelper::Error("Inventory item has invalid data: key = " + unit + ", prototype = " + row->Id +
                          ". Fixing now...");
      // The key wins over the saved prototype: the card gets the row of the key's unit at the
      // rarity it had.
      card->m_Prototype = FindUnitPrototype(Units.Find(unit), row->Rarity);
    }
    // A card for which no row was found is left out, so that the loops over the inventory can use
    // its prototype without asking.
    if (card->m_Prototype) inventory.m_Inventory.Set(unit, card);
  }
  inventory.m_SeenRevealable = json.Texts("seen");
  return inventory;
}

}  // namespace game
