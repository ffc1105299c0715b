/*
 * Holds the kinds of quests and the factory that makes them from a row's TaskClass. Make looks the
 * class up in a map, creates the object and calls SetupListeners; from then on events drive it. A
 * handler compares the event with the parameters in the row's InitJSON and calls
 * IncrementProgress, which ignores zero and finished quests. That is why handlers may pass a bool
 * or a count straight on. LoginTask is different: it has no event and looks at the clock in a
 * routine.
 */
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/BattleInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "engine/core/DateTime.h"
#include "features/older/chests/RewardChestOpenDialog.h"
#include "features/older/quests/AbstractQuestTask.h"
#include "features/older/quests/QuestEvents.h"
#include "features/older/quests/QuestTaskPrototype.h"
#include "foundation/EventManager.h"
#include "foundation/Events.h"
#include "foundation/ServiceLocator.h"
#include "foundation/StepRoutineManager.h"
#include "model/PlayerData.h"
#include "model/PlayerEvents.h"
#include "model/PlayerSquads.h"
#include "model/UnitInventory.h"
#include "platform/AdvertRewards.h"

namespace game {

namespace {

ENUM(WinType, Any, NewObjective, NewVictory, NewUnharmed, NewTimeLimit, NewPerfect);
ENUM(QuestResetType, Never, Game, Daily, Hourly, Lose);
// EnterGateTask uses the value as an index into an array, so the order here and there must stay
// the same.
ENUM(QuestGate, Victory, Unharmed, TimeLimit, All, None);

// What the row of a quest says about its kind.
class QuestTask : public AbstractQuestTask {
 protected:
  using AbstractQuestTask::AbstractQuestTask;

  const engine::Json& Parameters() const { return Prototype.InitJSON; }
  // The fallback serves only when the row lacks the name; a text that is there is always parsed.
  template <class E>
  E Parameter(const char* name, E absent) const {
    return Parameters().Has(name) ? engine::ParseEnum<E>(Parameters().Text(name)) : absent;
  }

  // "ResetType": what doesn't happen within one battle begins anew with the next.
  void ListenForReset() {
    if (Parameter("ResetType", QuestResetType::Never) == QuestResetType::Game)
      EventManager::AddListener<GameStartedEvent, &QuestTask::ResetProgress>(this);
  }
  bool IsRightSquad() const {
    constexpr int any = -1;
    const int squad = Parameters().Int("SquadIndex", any);
    // Any negative index in the row, not only -1, stands for every squad.
    return squad < 0 || squad == PlayerData::Get().Record<PlayerSquads>().CurrentPlayerSquadIndex;
  }
  bool IsRightBattle(BattleType type) const {
    const BattleType wanted = Parameter("BattleType", BattleType::BattleInvalid);
    // BattleInvalid is what a row without a wanted type yields, and it fits every battle.
    return wanted == BattleType::BattleInvalid || wanted == type;
  }
  bool IsRightUnit(const UnitPrototype& unit) const {
    return unit.Matches(Parameter("UnitSelector", UnitSelectorType::Creature),
                        Parameters().Text("SelectorId"));
  }
  bool IsGoodEnough(const UnitPrototype& unit, int level) const {
    // A missing limit becomes -1, so a row with only MinLevel 5 turns away level 4 and doesn't ask
    // for a rarity.
    return unit.Rarity >= Parameters().Int("MinRarity", -1) && level >= Parameters().Int("MinLevel", -1);
  }
};

bool IsOfPlayer(const UnitInstance& unit) {
  // Needs a running StageManager, so it is only for handlers of battle events.
  return unit.Army() == StageManager::Instance()->PlayerArmy.Get();
}

// --- Battles ---

class EnterBattleTask final : public QuestTask {
  using QuestTask::QuestTask;
  void SetupListeners() override { EventManager::AddListener<&EnterBattleTask::OnBattleEnter>(this); }
  void OnBattleEnter(const GameStartedEvent& event) {
    if (IsRightSquad() && IsRightBattle(event.Battle->Id.Type)) IncrementProgress();
  }
};

// A win can bring both events. Condition Any counts only in OnGameEnd and the others only in
// OnVictory, so no win is counted twice.
class WinBattlesTask final : public QuestTask {
  using QuestTask::QuestTask;
  void SetupListeners() override {
    EventManager::AddListener<&WinBattlesTask::OnGameEnd>(this);
    EventManager::AddListener<&WinBattlesTask::OnVictory>(this);
  }
  WinType Condition() const { return Parameter("WinCondition", WinType::Any); }
  void OnGameEnd(const GameEndedEvent& event) {
    if (!IsRightBattle(StageManager::Instance()->LastBattle->Id.Type)) return;
    // Only a lost battle of the right type sets the quest back; the squad isn't asked for here.
    if (!event.PlayerWon && Parameter("ResetType", QuestResetType::Never) == QuestResetType::Lose)
      ResetProgress();
    if (event.PlayerWon && Condition() == WinType::Any && IsRightSquad()) IncrementProgress();
  }
  void OnVictory(const BattleVictoryEvent& event) {
    if (!IsRightSquad()) return;
    // Each bool adds 0 or 1: a first victory that is also the first unharmed one gives 2.
    // NewObjective then gains 2, NewVictory 1 and NewPerfect nothing, as it wants all three from
    // one battle.
    const int goals = event.NewVictory + event.NewUnharmed + event.NewTimeLimit;
    switch (Condition()) {
      case WinType::Any:
        return;  // all battles count
      case WinType::NewObjective:
        return IncrementProgress(goals);
      case WinType::NewVictory:
        return IncrementProgress(event.NewVictory);
      case WinType::NewUnharmed:
        return IncrementProgress(event.NewUnharmed);
      case WinType::NewTimeLimit:
        return IncrementProgress(event.NewTimeLimit);
      case WinType::NewPerfect:
        return IncrementProgress(goals == 3);
    }
  }
};

class KillUnitsTask final : public QuestTask {
  using QuestTask::QuestTask;
  void SetupListeners() override {
    ListenForReset();
    EventManager::AddListener<&KillUnitsTask::OnUnitDead>(this);
  }
  void OnUnitDead(const UnitDestroyedEvent& event) {
    const UnitInstance& unit = *event.Unit;
    if (IsOfPlayer(unit) || !IsGoodEnough(*unit.Prototype, unit.Level)) return;
    // ApplyToKiller moves only the unit selector to the one who struck last; rarity and level are
    // still those of the dead unit. Without a known last striker nothing counts.
    const UnitInstance* counted = Parameters().Bool("ApplyToKiller") ? unit.LastHitBy.Get() : event.Unit;
    if (counted && IsRightUnit(*counted->Prototype)) IncrementProgress();
  }
};

class SpawnUnitsTask final : public QuestTask {
  using QuestTask::QuestTask;
  void SetupListeners() override {
    ListenForReset();
    EventManager::AddListener<&SpawnUnitsTask::OnUnitSpawned>(this);
  }
  void OnUnitSpawned(const UnitSpawnedEvent& event) {
    const UnitInstance& unit = *event.Unit;
    if (IsOfPlayer(unit) && IsGoodEnough(*unit.Prototype, unit.Level) && IsRightUnit(*unit.Prototype))
      IncrementProgress();
  }
};

class CollectPickupTask final : public QuestTask {
  using QuestTask::QuestTask;
  void SetupListeners() override {
    ListenForReset();
    EventManager::AddListener<&CollectPickupTask::OnPickupCollected>(this);
  }
  void OnPickupCollected(const PickupCollectedEvent& event) {
    // Without a PickupType in the row the event's own type is the fallback, so every pickup fits.
    if (Parameter("PickupType", event.Type) == event.Type) IncrementProgress();
  }
};

class UpgradeManaTask final : public QuestTask {
  using QuestTask::QuestTask;
  void SetupListeners() override {
    EventManager::AddListener<&UpgradeManaTask::OnManaUpgraded>(this);
    // Progress begins anew with each battle only for InSingleBattle without RequireMax. With
    // RequireMax a single upgrade decides, by whether the army is then at its maximum.
    if (!Parameters().Bool("InSingleBattle") || Parameters().Bool("RequireMax")) return;
    EventManager::AddListener<GameStartedEvent, &UpgradeManaTask::ResetProgress>(this);
  }
  void OnManaUpgraded(const ManaUpgradedEvent& event) {
    if (event.Army != StageManager::Instance()->PlayerArmy.Get()) return;
    if (!Parameters().Bool("RequireMax") || event.Army->IsResourceFullyUpgraded()) IncrementProgress();
  }
};

// --- Everything else ---

// The older cards have the player's own level, and rise with him.
class UpgradeUnitsTask final : public QuestTask {
  using QuestTask::QuestTask;
  void SetupListeners() override {
    // Both ways count unless the row switches one off.
    if (Parameters().Bool("CountEvolve", true)) EventManager::AddListener<&UpgradeUnitsTask::OnEvolve>(this);
    if (Parameters().Bool("CountLevelUp", true))
      EventManager::AddListener<PlayerLevelUpEvent, &UpgradeUnitsTask::OnLevelUp>(this);
  }
  bool IsRight(const UnitInventoryItem& card) const {
    const UnitPrototype& unit = *card.Prototype();
    // The level compared is the player's, as the card has none of its own here.
    return !card.CardLocked && IsGoodEnough(unit, PlayerData::Get().PlayerLevel()) && IsRightUnit(unit);
  }
  void OnEvolve(const UnitEvolveEvent& event) { IncrementProgress(IsRight(*event.Unit)); }
  // One level-up counts once for each fitting card: with 4 of them a quest at 0 of 10 goes to 4.
  // When the goal is reached halfway, the remaining calls do nothing.
  void OnLevelUp() {
    for (const auto& [unit, card] : PlayerData::Get().Record<UnitInventory>().Inventory())
      IncrementProgress(IsRight(*card));
  }
};

// Comes once a day, between two hours of the player's own clock.
class LoginTask final : public QuestTask {
  using QuestTask::QuestTask;
  void SetupListeners() override {
    ServiceLocator::GetService<IStepRoutineService>()->Process(WatchClock(this));
  }
  // The routine holds a Ref and not a Kept, so it doesn't keep the quest alive; it ends when the
  // quest is gone or finished.
  static engine::Routine WatchClock(engine::Ref<LoginTask> quest) {
    constexpr float minute = 60;
    co_await engine::NextFrame();  // a login reads it before there is a player
    // The first look comes right after the wait for a frame, the following ones a minute apart. By
    // then FromJson has also loaded the saved progress and day.
    for (; quest && quest->Active(); co_await engine::RealSeconds(minute)) quest->CountToday();
  }
  void CountToday() {
    const engine::DateTime now = engine::DateTime::Now();
    // Both hours are included: 18 to 20 lasts until 20:59. HourMin must not be above HourMax,
    // since a span over midnight such as 22 to 2 fits no hour.
    if (now.Hour() < Parameters().Int("HourMin") || now.Hour() > Parameters().Int("HourMax", 24)) return;
    if (now.Date() <= m_DayDone) return;  // also where he has set his clock back
    // Set before the progress, and saved with it, so that later looks and a restart on the same
    // day don't count again.
    m_DayDone = now.Date();
    IncrementProgress();
  }
  engine::Json ToJson() const override {
    engine::Json json = QuestTask::ToJson();
    // LoadProgress reads the same key back; the two must change together.
    json.Set("DayDone", std::to_string(m_DayDone.Ticks()));
    return json;
  }
  void LoadProgress(const engine::Json& saved) override {
    QuestTask::LoadProgress(saved);
    m_DayDone = engine::DateTime(saved.Long("DayDone"));
  }
  engine::DateTime m_DayDone;
};

class VisitUiTask final : public QuestTask {
  using QuestTask::QuestTask;
  void SetupListeners() override { EventManager::AddListener<&VisitUiTask::OnDialogOpen>(this); }
  void OnDialogOpen(const UiVisitedEvent& event) {
    // The name has to match exactly.
    if (event.UiClassName == Parameters().Text("Ui")) IncrementProgress();
  }
};

class EnterGateTask final : public QuestTask {
  using QuestTask::QuestTask;
  void SetupListeners() override {
    EventManager::AddListener<&EnterGateTask::OnGateTransitionComplete>(this);
  }
  void OnGateTransitionComplete(const GateTransitionCompletedEvent& event) {
    // In the order of QuestGate. With victory and unharmed but not the time limit, All finds false
    // and adds 0; None, also the fallback, finds the last entry and counts every gate.
    const bool reached[] = {event.Victory, event.Unharmed, event.TimeLimit,
                            event.Victory && event.Unharmed && event.TimeLimit, true};
    IncrementProgress(reached[static_cast<size_t>(Parameter("Objective", QuestGate::None))]);
  }
};

// Counts each event of a type.
template <class Event>
class CountingTask final : public QuestTask {
  using QuestTask::QuestTask;
  // Count takes no argument, so the event's type is named here.
  void SetupListeners() override { EventManager::AddListener<Event, &CountingTask::Count>(this); }
  void Count() { IncrementProgress(); }
};
using WatchVideoTask = CountingTask<WatchADEvent>;
using TrainSquadTask = CountingTask<TrainingSlotUpdatedEvent>;
using OpenChestTask = CountingTask<ChestOpeningEvent>;

template <class Kind>
AbstractQuestTask* New(const QuestTaskPrototype& row) {
  // The caller owns the new object; Make puts it into a Kept at once.
  return new Kind(row);
}

using Maker = AbstractQuestTask* (*)(const QuestTaskPrototype& row);
// The keys are the TaskClass texts of the table. A new kind needs an entry here, or FromJson drops
// its saved quests.
const std::map<std::string, Maker> kinds = {{"Collect Pickup", &New<CollectPickupTask>},
                                            {"Enter Battle", &New<EnterBattleTask>},
                                            {"Enter Gate", &New<EnterGateTask>},
                                            {"Kill Units", &New<KillUnitsTask>},
                                            {"Login", &New<LoginTask>},
                                            {"Open Chest", &New<OpenChestTask>},
                                            {"Spawn Units", &New<SpawnUnitsTask>},
                                            {"Train Squad", &New<TrainSquadTask>},
                                            {"Upgrade Mana", &New<UpgradeManaTask>},
                                            {"Upgrade Units", &New<UpgradeUnitsTask>},
                                            {"Visit UI", &New<VisitUiTask>},
                                            {"Watch Videos", &New<WatchVideoTask>},
                                            {"Win Battles", &New<WinBattlesTask>}};

}  // namespace

bool AbstractQuestTask::IsKind(const std::string& taskClass) {
  return kinds.contains(taskClass);
}

AbstractQuestTask::Kept AbstractQuestTask::Make(const QuestTaskPrototype& row, int timesClaimed) {
  // Throws for a class that isn't in the map, so ask IsKind first. When the last Kept goes, the
  // deleter hands the quest to engine::Destroy instead of deleting it directly.
  Kept quest(kinds.at(row.TaskClass)(row), [](AbstractQuestTask* over) { engine::Destroy(over); });
  quest->TimesClaimed = timesClaimed;
  // Comes last, when the object is complete and TimesClaimed is set, since Quantity and with it
  // Active depend on that.
  quest->SetupListeners();
  return quest;
}

}  // namespace game
