#pragma once

#include "battle/actions/AbilityLogic.h"
#include "battle/actions/TargetingLogic.h"
#include "battle/sim/unit/UnitReference.h"
#include "engine/fsm/Action.h"

namespace game {

class ArmyInstance;
class BattleInstance;
class EnemyAiInstance;

// --- The bases of all actions of a battle: they know whose machine runs them ---
//
//   class HealTarget : public AbstractAbilityAction {
//    public:
//     Float Amount = 10;
//     FIELDS(AbstractAbilityAction, Amount)
//     void OnEnter() override {
//       if (UnitInstance* target = Target()) target->SetLife(target->Life() + Amount);
//       Finish();
//     }
//   };
//
// and REGISTER(HealTarget) in its .cpp. One that lacks its unit finishes, and does nothing.

class AbstractUnitAction : public engine::fsm::Action {
 public:
  // The unit whose machine or ability this is, and whom the ability is used on; none without a body.
  UnitInstance* Actor();
  UnitInstance* Target();
  // For actions that have a parameter for it.
  UnitInstance* ActorOrTarget(bool isActor) { return isActor ? Actor() : Target(); }
  UnitReference* UnitRef();

  // The machine goes back to its pool and may serve another unit: an action forgets here what it keeps of
  // this one.
  virtual void OnReturnToPool() { m_UnitRef = nullptr; }

 private:
  engine::Ref<UnitReference> m_UnitRef;
};

// In the machine of an ability.
class AbstractAbilityAction : public AbstractUnitAction {
 public:
  AbilityLogic* Logic();  // or none
  void OnReturnToPool() override;

 private:
  engine::Ref<AbilityLogic> m_Logic;
};

// In the machine that chooses targets. Each action leaves the machine with fewer of them.
class AbstractTargetingAction : public AbstractUnitAction {
 public:
  Store<int> NumFoundTargets;
  FIELDS(AbstractUnitAction, NumFoundTargets)

  TargetingLogic* Logic();  // or none
  void OnReturnToPool() override;

 protected:
  using Units = TargetingLogic::Units;
  // These finish the action, too.
  void ResolveTargeting(Units targets, const Event& found, const Event& notFound);
  void FailTargeting(const Event& notFound) { ResolveTargeting({}, {}, notFound); }

 private:
  engine::Ref<TargetingLogic> m_Logic;
};

// In the machine of an army's mind, or in the script of a battle, which commands the enemy.
class AbstractArmyAction : public engine::fsm::Action {
 public:
  ArmyInstance* Army();   // or none
  EnemyAiInstance* Ai();  // or none
};

class AbstractBattleAction : public engine::fsm::Action {
 public:
  BattleInstance* Battle();  // or none
};

}  // namespace game
