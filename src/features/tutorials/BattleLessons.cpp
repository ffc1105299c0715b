#include "battle/screen/BottomHudButton.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "battle/view/AimMark.h"
#include "engine/core/Class.h"
#include "engine/fsm/Machine.h"
#include "engine/fsm/State.h"
#include "engine/scene/Battle.h"
#include "features/tutorials/TutorialsManager.h"
#include "foundation/TimeManager.h"
#include "model/PrivilegeData.h"

namespace game {

namespace {

bool IsForNewcomers() {
  constexpr int lastStage = 4;
  return StageManager::FindBattle()->Id.IsOneOfTheFirst(lastStage);
}

bool HasAnEnemyCrossed() {
  constexpr float middle = 0;
  return StageManager::Instance()->EnemyArmy->CalcUnitCount([](const UnitInstance& unit) {
    return unit.IsAliveAndViewable() && unit.PositionX() < middle;
  }) > 0;
}

// The player could use it now, and would gain by it.
bool IsUseful(const BottomHudButton& button) {
  return button.IsReady() && !StageManager::FindBattle()->IsDecided() &&
         !(button.IsForQuietTimes() && HasAnEnemyCrossed());
}

// Whether the tower's trick would strike three at once.
bool IsCrowded() {
  constexpr float ring = 6;  // its width on the road
  std::vector<float> places;
  for (const auto& unit : StageManager::Instance()->EnemyArmy->Units())
    if (unit->IsAliveAndViewable() && unit->Prototype->UnitType != UnitType::Tower)
      places.push_back(unit->PositionX());
  std::ranges::sort(places);
  for (size_t i = 2; i < places.size(); ++i)
    if (places[i] - places[i - 2] <= ring) return true;
  return false;
}

// On a button of a battle: the player has not used it although he could, and he might need it.
class BattleButtonCondition : public BaseTutorialsCondition {
 public:
  std::string Unit;  // the lesson is about this card; "" is about none
  FIELDS(BaseTutorialsCondition, Unit)

 protected:
  bool Holds(const BaseTutorialsHandler& handler) const override {
    constexpr float patience = 5;  // seconds
    const auto& button = *handler.Get<BottomHudButton>();
    if (!IsForNewcomers() || button.Uses() > 0 || !IsUseful(button)) return false;
    if (auto* card = dynamic_cast<const SpawnUnitButton*>(&button); card && !Unit.empty()) {
      const UnitPrototype* unit = StageManager::Instance()->PlayerArmy->UnitPrototype(card->UnitIndex);
      if (!unit || unit->BaseUnitId() != Unit) return false;
    }
    // Until the player has called a first unit, only the lesson about that is given.
    const bool isNobodyCalled =
        std::ranges::all_of(handler.Host()->Parent()->GetAllInTree<BottomHudButton>(),
                            [](const BottomHudButton* each) { return each->Uses() == 0; });
    if (isNobodyCalled && !button.IsUrgent()) return false;
    return button.ReadyFor() > patience || (button.IsUrgent() && HasAnEnemyCrossed());
  }
};
REGISTER(BattleButtonCondition)

// The button of a trick that strikes many where the player aims. Whoever never meets a crowd hears of it late
// in the battle.
class CrowdButtonCondition final : public BattleButtonCondition {
  bool Holds(const BaseTutorialsHandler& handler) const override {
    constexpr double late = 60;  // seconds
    return AimMark::IsAimed() && (IsCrowded() || engine::Battle::Time() > late) &&
           BattleButtonCondition::Holds(handler);
  }
};
REGISTER(CrowdButtonCondition)

// The lesson ends when the button is of no use any more. While an enemy is near, time goes slowly.
class BattleButtonTask final : public BaseTutorialsTask {
 public:
  void Update(BaseTutorialsHandler& handler) override {
    constexpr float slowness = 0.2f;
    const auto& button = *handler.Get<BottomHudButton>();
    if (!IsUseful(button)) return TutorialsManager::Instance()->CloseTutorials();
    const bool isSlow = button.IsUrgent() && HasAnEnemyCrossed();
    if (isSlow == TimeManager::HasTimeScaleRequest(this)) return;
    if (isSlow)
      TimeManager::RequestTimeScale(this, slowness);
    else
      TimeManager::RemoveTimeScale(this);
  }
  void Reverse(BaseTutorialsHandler*) override { TimeManager::RemoveTimeScale(this); }
};
REGISTER(BattleButtonTask)

// An enemy of this kind runs towards the player's tower.
class EnemyIsComingCondition final : public BaseTutorialsCondition {
 public:
  std::string Unit;
  FIELDS(BaseTutorialsCondition, Unit)

 private:
  bool Holds(const BaseTutorialsHandler&) const override {
    return IsForNewcomers() &&
           StageManager::Instance()->EnemyArmy->CalcUnitCount([this](const UnitInstance& unit) {
             return unit.IsAliveAndViewable() && unit.Prototype->BaseUnitId() == Unit;
           }) > 0;
  }
};
REGISTER(EnemyIsComingCondition)

// The enemy's tower, of this kind, begins its trick.
class TowerTrickCondition final : public BaseTutorialsCondition {
 public:
  std::string Unit;
  FIELDS(BaseTutorialsCondition, Unit)

 private:
  bool Holds(const BaseTutorialsHandler&) const override {
    const UnitInstance* tower = StageManager::Instance()->EnemyArmy->TowerUnit();
    if (!IsForNewcomers() || !tower || !tower->AnimFSM || tower->Prototype->BaseUnitId() != Unit)
      return false;
    const engine::fsm::State* state = tower->AnimFSM->CurrentState();
    return state && state->Name() == "Skill";
  }
};
REGISTER(TowerTrickCondition)

// Whether the player may let his army fight by itself, and is no newcomer any more.
class MayPlayByItselfCondition final : public BaseTutorialsCondition {
  bool Holds(const BaseTutorialsHandler&) const override {
    return !IsForNewcomers() && PrivilegeData::MayPlayByItself();
  }
};
REGISTER(MayPlayByItselfCondition)

}  // namespace

}  // namespace game
