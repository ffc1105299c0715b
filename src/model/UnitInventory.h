#pragma once

#include <map>
#include <memory>
#include <optional>

#include "engine/core/OrderedMap.h"
#include "model/UnitInventoryItem.h"

namespace game {

enum class Race : int;
enum class UnitSelectorType : int;
struct ArmyPrototype;

// The cards of the older card system, one for each unit: PlayerData::Get().Record<UnitInventory>(). The
// server doesn't know them.
class UnitInventory {
  using Card = std::shared_ptr<UnitInventoryItem>;

 public:
  const engine::OrderedMap<std::string, Card>& Inventory() const { return m_Inventory; }  // by base unit
  Card FindUnit(const std::string& baseUnitId) const { return m_Inventory.ValueOr(baseUnitId, nullptr); }
  std::vector<Card> FindUnits(UnitSelectorType selector, const std::string& selectId, int minRarity,
                              int minLevel) const;
  int Count() const;  // without locked ones

  // The first cards of a unit are locked. None for a negative number.
  Card AddCards(const UnitPrototype* unit, int quantity);
  // Throws when the player has the unit at the same or a higher rarity.
  void AddUnit(const Card& card);
  void RemoveUnit(const std::string& baseUnitId);
  bool CanSpend(const UnitPrototype* unit, int amount) const;
  // Throws when there are not so many.
  void Spend(const UnitPrototype* unit, int amount);
  void InitFromPrototype(const ArmyPrototype& army);
  // Unlocks or evolves a card for the cards that this costs. False when there are too few.
  bool Raise(const Card& card);

  int StarCount() const;           // the sum of the rarities
  int PotentialStarCount() const;  // if all cards were spent
  // The lowest rarity among the race's cards; 0 while one is missing.
  int GetRacialAblilityLevelCache(Race race) const;
  // To be called when the rarity or the number of a card was changed without this class.
  void InvalidateStarCount();

  // What the player could do next, with any card or with those of a race. None when there is nothing.
  Card ReturnEvoleable(std::optional<Race> race = {}) const;
  Card ReturnUnlockable(std::optional<Race> race = {}) const;
  bool HasUpgradeableCard() const;
  const UnitPrototype* ReturnRevealable(std::optional<Race> race = {}) const;
  // Whether there is one whom the player hasn't looked at. He sees those of a race together.
  bool HasUnseenRevealable() const;
  void LookAtRevealable(Race race);

  // For developers: gives each card what its next rarity costs.
  void UnlockAllUnits();

  // After a change: screens show it, and it is there again the next time.
  void Save() const;
  engine::Json ToJson() const;
  static UnitInventory FromJson(const engine::Json& json);

 private:
  bool IsRevealable(const UnitPrototype& unit) const;
  bool IsUnseen(const UnitPrototype& unit) const;

  engine::OrderedMap<std::string, Card> m_Inventory;
  std::vector<std::string> m_SeenRevealable;  // by base unit
  mutable std::optional<int> m_StarCount, m_PotentialStarCount;
  mutable std::map<Race, int> m_RacialAbilityLevel;
};

// The player has the cards to unlock a unit.
struct UnitCanUnlockEvent {
  std::shared_ptr<UnitInventoryItem> Unit;
};
// The player has unlocked a unit.
struct UnitUnlockEvent {
  std::shared_ptr<UnitInventoryItem> Unit;
};
// A card has risen to a higher rarity.
struct UnitEvolveEvent {
  std::shared_ptr<UnitInventoryItem> Unit;
};

}  // namespace game
