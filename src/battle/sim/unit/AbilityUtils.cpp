#include "battle/sim/unit/AbilityUtils.h"

#include "battle/actions/AbilityLogic.h"
#include "battle/actions/TargetingLogic.h"
#include "battle/sim/unit/UnitReference.h"

namespace game {

void CopyVarsToFsm(engine::fsm::Machine* machine, const engine::fsm::VariableEntries& variables) {
  if (!machine) return;
  for (const engine::fsm::VariableEntry& entry : variables)
    if (auto* variable = machine->FindVariable(entry.Name); variable && entry.Value)
      variable->Assign(*entry.Value);
}

void ApplyAbility(AbilityLogic* ability, UnitInstance* target, engine::Pin<CountDownLatch> latch,
                  const engine::fsm::VariableEntries& variables) {
  ability->Get<UnitReference>()->TargetUnit = target;
  CopyVarsToFsm(ability->AbilityFSM(), variables);
  ability->ApplyLogic(std::move(latch));
}

bool ApplyAbilitiesToTargets(UnitInstance* caster, const UnitInstance::Abilities& abilities,
                             const engine::fsm::VariableEntries& variables, bool needsTarget,
                             engine::Callback<> onComplete) {
  if (!caster || abilities.empty()) return false;
  caster->SendEventToBuffs("ATTACK");
  TargetingLogic::Units targets;
  if (caster->TargetingLogic && caster->TargetingLogic->AnyAlive())
    targets = *caster->TargetingLogic->Targets;
  else if (needsTarget)
    return false;
  else
    targets = {nullptr};
  UnitInstance::Abilities present;
  for (const auto& ability : abilities)
    if (ability) present.push_back(ability);
  auto latch =
      engine::Make<CountDownLatch>(static_cast<int>(present.size() * targets.size()), std::move(onComplete));
  for (const auto& target : targets)
    for (const auto& ability : present)
      if (ability) ApplyAbility(ability, target, latch, variables);
  return true;
}

}  // namespace game
