#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "battle/sim/UnitPrototype.h"
#include "features/older/chests/RewardChestOpenDialog.h"
#include "features/older/dailyevents/DailyEventDialog.h"
#include "features/older/dailyevents/DailyEventPrototype.h"
#include "features/older/dailyevents/DailyEventsManager.h"
#include "model/HeroData.h"
#include "model/PickupInventory.h"
#include "model/PlayerData.h"
#include "ui/DialogManager.h"

namespace game {

bool DailyEventPrototype::IsThisUnitAllowed(const UnitPrototype& unit) const {
  auto isIn = [&](const std::vector<std::string>& ids) {
    return std::ranges::count(ids, unit.BaseUnitId()) > 0;
  };
  if (!allowedRaces.empty())
    return std::ranges::count(allowedRaces, unit.Race) > 0 ? !isIn(restrictedUnits) : isIn(allowedUnits);
  return allowedUnits.empty() ? !isIn(restrictedUnits) : isIn(allowedUnits);
}

DailyEventsManager::DailyEventsManager() : EventArmy(0, {}) {
  if (DailyEvents.IsEmpty()) return;
  CurrentEvent = &DailyEvents.At(0);
  Lives = CurrentEvent->lives;
  EventArmy.Room = {.Heroes = CurrentEvent->allowHero, .Soldiers = CurrentEvent->slots};
}

namespace {

DailyEventsManager& Manager() {
  return PlayerData::Get().Record<DailyEventsManager>();
}

// As strong as the player, give or take what the event says.
std::vector<std::shared_ptr<HeroData>> Enemies(const BattleId&) {
  const DailyEventPrototype& event = *Manager().CurrentEvent;
  const ArmyPrototype& army = *event.eventBattle->EnemyArmyPrototype;
  const EnemyOffsets none;
  const EnemyOffsets& levels = event.unitLevelOffsets ? *event.unitLevelOffsets : none;
  const EnemyOffsets& rarities = event.unitEvoOffsets ? *event.unitEvoOffsets : none;
  std::vector<std::shared_ptr<HeroData>> cards;
  auto add = [&](const std::string& id, int level, int rarity) {
    const UnitPrototype* unit = Units.Find(id);
    if (!unit) return;
    constexpr int highest = 100, stars = 5;
    cards.push_back(HeroData::CreateALocalHeroDataByConfigId(
        {.HeroId = unit->BaseUnitId(),
         .Level = std::clamp(PlayerData::Get().PlayerLevel() + level, 1, highest),
         .Star = std::clamp(unit->Rarity + rarity, 1, stars)}));
  };
  add(army.TowerUnit, levels.Tower, rarities.Tower);
  add(army.HeroUnit, levels.Hero, rarities.Hero);
  for (size_t i = 0; i < army.Units.size(); ++i) add(army.Units[i], levels.Units[i], rarities.Units[i]);
  return cards;
}

PickupInventory& Pickups() {
  return PlayerData::Get().Record<PickupInventory>();
}

bool MayJoin(const BattleId&, const HeroData& card) {
  return Manager().CurrentEvent->IsThisUnitAllowed(*card.UnitProto);
}

void SaveSquad(const BattleId&, const FormationData& squad, engine::Callback<> saved) {
  Manager().EventArmy.HeroIDS = squad.HeroIDS;
  saved();
}

void Update(const ::BattleEndRequest& report, const ::BattleEndResponse&) {
  Manager().IsChestOwed = report.iswin();
  if (report.iswin()) return;
  if (Manager().Lives > 0)
    --Manager().Lives;
  else
    Pickups().ConsumeInventoryItem(PickupType::ChallengeLife);
}

void Return(const BattleId&) {
  if (std::exchange(Manager().IsChestOwed, false))
    DialogManager::QueueDialog<RewardChestOpenDialog>()->CreateChest(
        *Manager().CurrentEvent->eventRewardChest);
  DialogManager::QueueDialog<DailyEventDialog>();
}

const BattleMode dailyEvent(DailyEventType,
                            {.Row = [](const BattleId&) -> const AbstractBattlePrototype* {
                               return Manager().CurrentEvent->eventBattle.get();
                             },
                             .Title = [](const BattleId&) { return Manager().CurrentEvent->Title; },
                             .Enemies = &Enemies,
                             .MayJoin = &MayJoin,
                             .Squad = [](const BattleId&) -> FormationData& { return Manager().EventArmy; },
                             .SaveSquad = &SaveSquad,
                             .IsPractice = true,
                             .End = &Update,
                             .Return = &Return});

}  // namespace

}  // namespace game
