/*
 * Pairs changes of the player's on-device state with a check and an action. Both are plain
 * function pointers, so the lambdas can't capture and reach the records through PlayerData
 * instead. Execute runs the check first, and actions rely on it: some dereference a pointer or
 * empty a purse that the check has just tested. Calling Change directly skips that protection.
 */
#include "features/older/PlayerChanges.h"

#include "battle/sim/UnitPrototype.h"
#include "features/older/PlayerResources.h"
#include "features/older/dailyevents/PickupInventory.h"
#include "features/older/league/PvPTracking.h"
#include "features/older/onboarding/OBStepConditionMetEvent.h"
#include "features/older/onboarding/OnboardTracking.h"
#include "features/older/platforms/PurchaseSquadSlotWidget.h"
#include "features/oldmaps/GateRewards.h"
#include "features/oldmaps/MapTracking.h"
#include "features/oldmaps/TrainTracking.h"
#include "foundation/EventManager.h"
#include "model/PlayerData.h"
#include "model/PlayerEvents.h"
#include "model/PlayerHistoryTracking.h"
#include "model/PlayerNews.h"
#include "model/PlayerSquads.h"
#include "model/UnitInventory.h"

namespace game {

namespace {

template <class T>
T& Record() {
  return PlayerData::Get().Record<T>();
}

// The parameter pack lets one function serve as the check of changes with different arguments; the
// pointer's type settles which.
template <class... Args>
bool Always(Args...) {
  return true;
}
template <class... Args>
bool Never(Args...) {
  return false;
}

// Gold and gem are the two types that have a purse, and PlayerResourceHandler::Of throws for
// others. Refusing them here makes Execute return false instead of throwing. Amounts of 0 or less
// are refused as well.
bool HasPurse(ResourceType type, int amount) {
  return (type == ResourceType::gold || type == ResourceType::gem) && amount > 0;
}

}  // namespace

const PlayerChange<ResourceType, int> GrantFreeResourceChange{
    &HasPurse, [](auto type, int amount) { Record<PlayerResourceHandler>().Of(type).GrantFree(amount); }};
const PlayerChange<ResourceType, int> GrantPaidResourceChange{
    &HasPurse, [](auto type, int amount) { Record<PlayerResourceHandler>().Of(type).GrantPaid(amount); }};
const PlayerChange<ResourceType, int> SpendResourceChange{
    [](auto type, int amount) {
      // HasPurse has to come first: CanSpend may say yes to money, which has no purse, and Of
      // would then throw. The false asks quietly, without an alert.
      return HasPurse(type, amount) && Record<PlayerResourceHandler>().CanSpend(type, amount, false);
    },
    [](auto type, int amount) {
      Record<PlayerResourceHandler>().Of(type).Spend(amount);
      // The whole amount is counted, paid and free together; the split that Spend returns isn't
      // used.
      Record<PlayerHistoryTracking>().ModifyTrackedInfo(PlayerHistoryTracking::GetLifetimeSpendingKey(type),
                                                        amount);
    }};

const PlayerChange<const UnitPrototype&, int> GrantUnitCardsToPlayerChange{
    [](const auto&, int amount) { return amount > 0; },
    [](const auto& unit, int amount) {
      Record<UnitInventory>().AddCards(&unit, amount);
      Record<UnitInventory>().Save();
      // Queued after the cards are added and saved, so that the event tells of something already
      // done.
      EventManager::QueueEvent(PlayerGainedUnitCardsEvent{&unit});
    }};
const PlayerChange<const UnitPrototype&, int> SpendUnitCardChange{
    [](const auto& unit, int amount) {
      // An amount of 0 is refused, not treated as a change that does nothing.
      return amount > 0 && Record<UnitInventory>().CanSpend(&unit, amount);
    },
    [](const auto& unit, int amount) {
      Record<UnitInventory>().Spend(&unit, amount);
      Record<UnitInventory>().Save();
    }};
const PlayerChange<int> ModifyLivesChange{
    [](int delta) {
      // Delta may be negative: with 3 lives, -3 leaves 0 and is allowed, while -4 is refused.
      return Record<PickupInventory>().GetPickupCount(PickupType::ChallengeLife) + delta >= 0;
    },
    [](int delta) { Record<PickupInventory>().UpdatePickupInventory(PickupType::ChallengeLife, delta); }};
const PlayerChange<int> GrantEnergyChange{
    [](int amount) { return amount == -1; },
    [](int) {
      // The action ignores its number, because the check lets through nothing but -1. Fatigue is
      // reset for the whole inventory, then saved once.
      for (const auto& [unit, card] : Record<UnitInventory>().Inventory()) card->ResetFatigue();
      Record<UnitInventory>().Save();
    }};

const PlayerChange<int> AddSquadSlotChange{
    [](int squad) { return PurchaseSquadSlotWidget::SlotToOpen(squad) != nullptr; },
    [](int squad) {
      Record<PlayerSquads>().SeenUnlocks.push_back(squad);
      PlayerNews::Tell();
    }};
const PlayerChange<TrainSlotData&> AddTrainingSlotChange{
    [](auto& slot) { return slot.IsLocked() && slot.CanUnlock(); },
    [](auto& slot) { Record<TrainTracking>().Unlock(slot); }};
const PlayerChange<TrainSlotData&> ForceTrainingCompleteChange{
    [](auto& slot) { return slot.State == TrainingState::Training && Record<TrainTracking>().FirstSkip; },
    [](auto& slot) { Record<TrainTracking>().SkipTraining(slot); }};
const PlayerChange<TrainSlotData&, int> AssignTrainingChange{
    [](auto& slot, int squad) {
      // Squads count from 0 here, but formations are keyed from 1: squad 0 looks up key 1. A
      // missing formation gives null and is refused, which is what lets the action below
      // dereference At with the same key.
      const auto formation = PlayerData::Get().Formation().ValueOr(squad + 1, nullptr);
      // The squad must also hold at least one unit that this slot can train.
      return formation && slot.IsFree() && !Record<TrainTracking>().FindTrainable(*formation, slot).empty();
    },
    [](auto& slot, int squad) {
      Record<TrainTracking>().StartTraining(slot, *PlayerData::Get().Formation().At(squad + 1));
    }};

const PlayerChange<const MapId&, GateObjective> MarkGateObjectiveClaimedChange{
    [](const auto& gate, auto objective) {
      auto& maps = Record<MapTracking>();
      // The null test guards the comparison after it. As the gate has to be the current one, the
      // action needs to pass on just the objective.
      return maps.CurrentGate() && maps.CurrentGate()->MapId == gate && maps.IsObjectiveClaimable(objective);
    },
    [](const auto&, auto objective) { GateRewards::ClaimPrize(objective); }};
const PlayerChange<const MapId&> MarkMapRewardClaimedChange{
    [](const auto& id) {
      // Null for a map that isn't found. That refusal is why the action may dereference its own
      // lookup.
      const MapSave* map = Record<MapTracking>().FindMap(id);
      return map && map->RewardClaimable();
    },
    [](const auto& id) { GateRewards::OpenChest(*Record<MapTracking>().FindMap(id)); }};
const PlayerChange<BattleSave&> PvEBattleWonChange{&Always, [](auto& battle) {
                                                     // Counted in the caller's own BattleSave, which
                                                     // comes by reference, before MapTracking is saved.
                                                     ++battle.TimesWon;
                                                     Record<MapTracking>().Save();
                                                   }};

const PlayerChange<int> UpdateLeagueScoreChange{&Always, [](int score) {
                                                  auto& league = Record<PvPTracking>();
                                                  // The score is a new total, but AddPoints takes a
                                                  // difference: from 40 points, a score of 100 adds
                                                  // 60.
                                                  league.AddPoints(score - league.PointsOfWeek());
                                                }};
// Goes through the update with a total of 0, so 40 points are taken back by adding -40.
const PlayerChange<> ResetLeagueScoreChange{&Always, [] { UpdateLeagueScoreChange.Execute(0); }};
const PlayerChange<const std::string&> MarkOBStepCompleteChange{
    &Always, [](const std::string& step) {
      Record<OnboardTracking>().MarkStepComplete(step);
      EventManager::QueueEvent(OBStepConditionMetEvent{OBConditionType::OBStepComplete, step});
    }};
const PlayerChange<> MarkDailyRewardClaimedChange{
    &Always,
    [] { Record<PlayerHistoryTracking>().IncrementTrackedInfo(TrackedInfoKey::TotalDailyRewardsClaimed); }};
const PlayerChange<> PlayerLevelUpChange{
    [] { return PlayerData::Get().HasLeveledUp(); },
    [] {
      Record<PlayerHistoryTracking>().ResetTrackedInfo(TrackedInfoKey::BattlePlayedBeforeLevelUp);
      EventManager::QueueEvent(PlayerLevelUpEvent{});
      // The type none points to no single purse; GetCurrentResourceAmount answers 0 for it instead
      // of throwing.
      EventManager::QueueEvent(PlayerResourceUpdatedEvent{ResourceType::none});
    }};

// These have no action. Execute returns false before it would call the null Change.
const PlayerChange<int> ModifyXPChange{&Never}, SpendEnergyChange{&Never}, ModifyBattleXPChange{&Never},
    ModifySPChange{&Never}, ResetBattleLevel{&Never};

}  // namespace game
