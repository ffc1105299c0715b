/*
 * Finds what an action works on: the unit, its target, the ability's or targeting logic, the army
 * or the battle. Unit references and logics are searched for in the owner's parents and kept until
 * the machine returns to its pool; a search that finds nothing is repeated at the next call.
 * Armies and battles are looked up anew on each call.
 */
#include "battle/actions/UnitAction.h"

#include "battle/sim/army/ArmyReference.h"
#include "battle/sim/driver/StageManager.h"

namespace game {

namespace {

template <class T>
T* FindOnce(engine::Ref<T>& found, engine::SceneObject* owner) {
  if (!found && owner) found = owner->FindInParents<T>();
  return found;
}

}  // namespace

UnitReference* AbstractUnitAction::UnitRef() {
  return FindOnce(m_UnitRef, Owner());
}

UnitInstance* AbstractUnitAction::Actor() {
  UnitReference* reference = UnitRef();
  UnitInstance* unit = reference ? reference->ActingUnit.Get() : nullptr;
  return unit && unit->View() ? unit : nullptr;
}

UnitInstance* AbstractUnitAction::Target() {
  UnitReference* reference = UnitRef();
  UnitInstance* unit = reference ? reference->TargetUnit.Get() : nullptr;
  return unit && unit->View() ? unit : nullptr;
}

AbilityLogic* AbstractAbilityAction::Logic() {
  return FindOnce(m_Logic, Owner());
}

void AbstractAbilityAction::OnReturnToPool() {
  // The base version forgets the unit reference, so an override has to call it as well.
  m_Logic = nullptr;
  AbstractUnitAction::OnReturnToPool();
}

TargetingLogic* AbstractTargetingAction::Logic() {
  return FindOnce(m_Logic, Owner());
}

void AbstractTargetingAction::OnReturnToPool() {
  m_Logic = nullptr;
  AbstractUnitAction::OnReturnToPool();
}

void AbstractTargetingAction::ResolveTargeting(Units targets, const Event& found, const Event& notFound) {
  // Counted before the list is moved away. The count is stored and an event is sent even when
  // there is no logic to take the targets.
  int count = static_cast<int>(targets.size());
  if (TargetingLogic* logic = Logic()) logic->Targets = std::move(targets);
  NumFoundTargets = count;
  Send(count > 0 ? found : notFound);
  Finish();
}

ArmyInstance* AbstractArmyAction::Army() {
  engine::SceneObject* owner = Owner();
  auto* reference = owner ? owner->FindInTree<ArmyReference>(engine::Include::Inactive) : nullptr;
  return reference ? reference->Army.Get() : nullptr;
}

EnemyAiInstance* AbstractArmyAction::Ai() {
  ArmyInstance* army = Army();
  return army ? army->Ai.Get() : nullptr;
}

BattleInstance* AbstractBattleAction::Battle() {
  return StageManager::FindBattle();
}

}  // namespace game
