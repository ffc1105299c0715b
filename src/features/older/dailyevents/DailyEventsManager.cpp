/*
 * Keeps the state of the daily event and works out from its table row who may fight, against whom
 * and at what price. The constructor chooses the event; FromJson starts from such a new manager
 * and lays the saved values over it if the event is still the same. Validate begins a new round
 * when the end time has passed. ApplyCooldownToArmy writes the map of resting units that
 * IsThisUnitAllowed reads.
 */
#include "features/older/dailyevents/DailyEventsManager.h"

#include "battle/sim/UnitPrototype.h"
#include "data/ResourceType.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "features/older/OlderPrice.h"
#include "features/older/chests/RewardChestOpenDialog.h"
#include "features/older/dailyevents/DailyEventPrototype.h"
#include "foundation/TimeUtils.h"
#include "model/HeroData.h"
#include "model/KeptOnDevice.h"
#include "ui/DialogManager.h"

namespace game {

using engine::Json;

static const KeptRecord<DailyEventsManager> kept("DailyEvent");

bool DailyEventPrototype::IsThisUnitAllowed(const UnitPrototype& unit) const {
  auto isIn = [&](const std::vector<std::string>& ids) {
    return std::ranges::count(ids, unit.BaseUnitId()) > 0;
  };
  constexpr char everybodysTower[] = "Medieval_To_Castle_01";
  // Ahead of all lists, so that none of them can shut this tower out.
  if (unit.BaseUnitId() == everybodysTower) return true;
  if (!allowedRaces.empty())
    return std::ranges::count(allowedRaces, unit.Race) > 0 ? !isIn(restrictedUnits) : isIn(allowedUnits);
  // If both lists are empty too, everybody may come.
  return allowedUnits.empty() ? !isIn(restrictedUnits) : isIn(allowedUnits);
}

// Tower first, then hero, then soldiers; an id that the unit table doesn't know is passed over.
// The offsets hold four soldiers, so the army's row may not name more.
std::vector<StoryEnemy> DailyEventPrototype::Enemies(int playerLevel) const {
  const ArmyPrototype& army = *eventBattle->EnemyArmyPrototype;
  const EnemyOffsets none;
  const EnemyOffsets& levels = unitLevelOffsets ? *unitLevelOffsets : none;
  const EnemyOffsets& rarities = unitEvoOffsets ? *unitEvoOffsets : none;
  std::vector<StoryEnemy> enemies;
  auto add = [&](const std::string& id, int level, int rarity) {
    const UnitPrototype* unit = Units.Find(id);
    if (!unit) return;
    constexpr int highest = 100, stars = 5;
    // Offsets can't lead out of the range: a player of level 98 with +5 meets level 100, one of
    // level 2 with -4 meets level 1. Rarity 4 with +2 becomes 5.
    enemies.push_back({unit->BaseUnitId(), std::clamp(playerLevel + level, 1, highest),
                       std::clamp(unit->Rarity + rarity, 1, stars)});
  };
  add(army.TowerUnit, levels.Tower, rarities.Tower);
  add(army.HeroUnit, levels.Hero, rarities.Hero);
  for (size_t i = 0; i < army.Units.size(); ++i) add(army.Units[i], levels.Units[i], rarities.Units[i]);
  return enemies;
}

Price DailyEventPrototype::PickupCost(PickupType type) const {
  // Costs are matched to pickups by their place in the two lists, so both must keep the same
  // order.
  const auto place = static_cast<size_t>(std::ranges::find(allowedPickups, type) - allowedPickups.begin());
  const std::vector<std::string> parts =
      engine::Split(place < pickupCosts.size() ? pickupCosts[place] : "", "$");
  constexpr int usual = 5000;
  // "gem$25" makes 25 gems. A missing or empty entry doesn't split into two parts and costs 5000
  // gold; if only the number can't be read, it is 5000 of the resource named.
  if (parts.size() != 2) return OlderPrice(ResourceType::gold, usual);
  return OlderPrice(engine::ParseEnum<ResourceType>(parts[0]), engine::ParseNumber<int>(parts[1], usual));
}

DailyEventsManager::DailyEventsManager()
    : EventArmy(std::make_shared<FormationData>(0, std::vector<int64_t>())) {
  // Only an event with a chest, a battle and an enemy army is taken. Other code follows these
  // three pointers without a check, so the condition must not be loosened.
  CurrentEvent = DailyEvents.FindFirst([](const DailyEventPrototype& event) {
    return event.eventRewardChest && event.eventBattle && event.eventBattle->EnemyArmyPrototype;
  });
  if (!CurrentEvent) return;
  EventArmy->Room = {.Heroes = CurrentEvent->allowHero, .Soldiers = CurrentEvent->slots};
}

// A new manager has an end time of 0, which is never ahead, so its first call here gives it its
// lives. IsChestOwed is left alone: a chest won in the last round can still be opened.
void DailyEventsManager::Validate() {
  if (!CurrentEvent || TimeUtils::IsAhead(EventEndTime)) return;
  EventEndTime = TimeUtils::GetServerTimeStamp(1, true);
  Lives = CurrentEvent->lives;
  SuccessfulAttempts = 0;
  m_CooldownUnits.clear();
}

bool DailyEventsManager::IsThisUnitAllowed(const UnitPrototype& unit) const {
  // An entry whose time has passed no longer holds the unit back, though it stays in the map until
  // the next round.
  const auto resting = m_CooldownUnits.find(unit.BaseUnitId());
  return CurrentEvent->IsThisUnitAllowed(unit) &&
         (resting == m_CooldownUnits.end() || !TimeUtils::IsAhead(resting->second));
}

void DailyEventsManager::ApplyCooldownToArmy() {
  if (!CurrentEvent->cooldownEnabled) return;
  constexpr int64_t minute = 60'000;
  // In milliseconds: a cooldown of 30 ends 30 * 60,000 = 1,800,000 after now.
  const int64_t end = CurrentEvent->unitCooldown > 0
                          ? TimeUtils::GetServerTimeMS() + CurrentEvent->unitCooldown * minute
                          : EventEndTime;
  for (const auto& card : EventArmy->AllMembers()) {
    if (card->IsTower()) continue;
    // Kept by the unit's base id and not by the card, so his other cards of the same unit rest as
    // well.
    m_CooldownUnits[card->UnitProto->BaseUnitId()] = end;
    EventArmy->RemoveUnitFromArmy(card->Uuid);
  }
}

void DailyEventsManager::OpenChest() {
  // The flag is cleared as it is read, so of several calls only the first queues the chest.
  if (std::exchange(IsChestOwed, false))
    DialogManager::QueueDialog<RewardChestOpenDialog>()->CreateChest(*CurrentEvent->eventRewardChest);
}

// The event's id goes along so that FromJson can tell whose values these are. Army and chosen
// pickup aren't written here.
Json DailyEventsManager::ToJson() const {
  Json resting = Json::NewObject();
  for (const auto& [unit, end] : m_CooldownUnits) resting.Set(unit, end);
  return Json::NewObject({{"ei", CurrentEvent ? CurrentEvent->Id : ""},
                          {"rl", Lives},
                          {"wn", SuccessfulAttempts},
                          {"cu", resting},
                          {"uc", IsChestOwed},
                          {"et", EventEndTime}});
}

DailyEventsManager DailyEventsManager::FromJson(const Json& saved) {
  DailyEventsManager manager;
  // With another event the saved round counts for nothing, an owed chest included. The end time is
  // then still 0, and Validate begins anew.
  if (!manager.CurrentEvent || manager.CurrentEvent->Id != saved.Text("ei")) return manager;
  manager.Lives = saved.Int("rl");
  manager.SuccessfulAttempts = saved.Int("wn");
  const Json resting = saved["cu"];
  for (const auto& [unit, end] : resting.Members()) manager.m_CooldownUnits[unit] = end.AsLong();
  manager.IsChestOwed = saved.Bool("uc");
  manager.EventEndTime = saved.Long("et");
  return manager;
}

}  // namespace game
