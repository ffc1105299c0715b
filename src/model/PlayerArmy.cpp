/*
 * Fills a formation with cards or with the units of a prototype. The base unit ids say which
 * places are taken, and the checks for duplicates, free places and a valid army go by them, while
 * the card pointers are what was put there. Filling from a prototype sets ids only.
 */
#include "model/PlayerArmy.h"

#include "battle/sim/ArmyPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "foundation/EventManager.h"
#include "model/UnitInventoryItem.h"

namespace game {

PlayerArmy::PlayerArmy(int index, int maxCount) : Index(index), BaseUnitIds(maxCount) {}

bool PlayerArmy::TryAddToArmy(const Card& card, bool forceAdd) {
  if (!card) return false;
  const UnitPrototype& unit = *card->Prototype();
  // The number of places decides the mode: with 4 the rules for duplicates hold, with 5 they
  // don't, and each card goes straight into Soldiers.
  const bool isMass = BaseUnitIds.size() > 4;
  if (isMass)
    Soldiers.push_back(card);
  else if (ContainsUnit(unit))
    return false;

  if (unit.UnitType == UnitType::Tower) {
    if (!TowerBaseUnitId.empty()) return false;
    Tower = card;
    TowerBaseUnitId = unit.BaseUnitId();
    return true;
  }
  // A forced card takes no place in BaseUnitIds, so ContainsUnit does not find it afterwards.
  // Towers were dealt with above and still need their own place.
  if (forceAdd && !isMass) {
    Soldiers.push_back(card);
    return true;
  }
  if (unit.UnitType == UnitType::Hero) {
    if (!HeroBaseUnitId.empty()) return false;
    // The card is already among the soldiers. The hero's id stays empty, so further heroes can
    // join as well.
    if (isMass) return true;
    Hero = card;
    HeroBaseUnitId = unit.BaseUnitId();
    return true;
  }
  // An empty id marks a free place, and the first one is taken.
  auto place = std::ranges::find(BaseUnitIds, "");
  if (place == BaseUnitIds.end()) return false;
  *place = unit.BaseUnitId();
  if (!isMass) Soldiers.push_back(card);
  return true;
}

bool PlayerArmy::ContainsUnit(const UnitPrototype& unit) const {
  const std::string& id = unit.BaseUnitId();
  return id == HeroBaseUnitId || id == TowerBaseUnitId || std::ranges::count(BaseUnitIds, id) > 0;
}

bool PlayerArmy::RemoveUnitFromArmy(const UnitPrototype& unit) {
  const std::string& id = unit.BaseUnitId();
  if (id == HeroBaseUnitId) {
    HeroBaseUnitId.clear();
  } else if (id == TowerBaseUnitId) {
    TowerBaseUnitId.clear();
  } else {
    auto place = std::ranges::find(BaseUnitIds, id);
    if (place == BaseUnitIds.end()) return false;
    place->clear();
  }
  // The event carries a copy, so listeners get the army as it is now, even if it changes before
  // the queue is worked off.
  EventManager::QueueEvent(PlayerArmyUpdatedEvent{std::make_shared<PlayerArmy>(*this)});
  return true;
}

bool PlayerArmy::HasValidArmy() const {
  bool hasSoldier = std::ranges::any_of(BaseUnitIds, [](const std::string& id) { return !id.empty(); });
  return !TowerBaseUnitId.empty() && (!HeroBaseUnitId.empty() || hasSoldier);
}

void PlayerArmy::InitFromPrototype(const ArmyPrototype& army) {
  auto baseIdOf = [](const std::string& id) {
    const UnitPrototype* unit = Units.Find(id);
    // An id that the table doesn't know leaves its place free.
    return unit ? unit->BaseUnitId() : "";
  };
  // The shorter list sets the limit: of 6 units only the first 4 fit into 4 places, while with 2
  // units the last two places keep what they had.
  for (size_t i = 0; i < std::min(army.Units.size(), BaseUnitIds.size()); ++i)
    BaseUnitIds[i] = baseIdOf(army.Units[i]);
  HeroBaseUnitId = baseIdOf(army.HeroUnit);
  TowerBaseUnitId = baseIdOf(army.TowerUnit);
}

}  // namespace game
