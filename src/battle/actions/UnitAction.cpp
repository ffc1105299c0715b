#include "battle/actions/UnitAction.h"

#include "battle/sim/army/ArmyReference.h"
#include "battle/sim/driver/StageManager.h"

namespace game {

UnitReference* AbstractUnitAction::UnitRef() {
  if (!m_UnitRef)
    if (engine::SceneObject* owner = Owner()) m_UnitRef = owner->FindInParents<UnitReference>();
  return m_UnitRef;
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
  engine::SceneObject* owner = Owner();
  return owner ? owner->FindInParents<AbilityLogic>() : nullptr;
}

TargetingLogic* AbstractTargetingAction::Logic() {
  engine::SceneObject* owner = Owner();
  return owner ? owner->FindInParents<TargetingLogic>() : nullptr;
}

void AbstractTargetingAction::ResolveTargeting(Units targets, const Event& found, const Event& notFound) {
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
