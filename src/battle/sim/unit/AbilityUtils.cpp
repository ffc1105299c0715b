#include "battle/sim/unit/AbilityUtils.h"

#include "battle/actions/AbilityLogic.h"
#include "battle/actions/TargetingLogic.h"
#include "battle/sim/unit/UnitReference.h"
#include "foundation/LoggerHelper.h"

namespace game {

void CopyVarsToFsm(engine::fsm::Machine* machine, const engine::fsm::VariableEntries& variables) {
  if (!machine) return;
  for (const engine::fsm::VariableEntry& entry : variables) {
    auto* variable = machine->FindVariable(entry.Name);
    if (!variable || !entry.Value) continue;
    if (variable->Kind() != entry.Value->Kind()) {
      LoggerHelper::Error("error value-- " + entry.Value->ToText());
      LoggerHelper::Error("error Type-- " + engine::NameOf(entry.Value->Kind()));
      LoggerHelper::Error("error variableName-- " + entry.Name);
    }
    variable->Assign(*entry.Value);
  }
}

void ApplyAbility(AbilityLogic* ability, UnitInstance* target, engine::Pin<CountDownLatch> latch,
                  const engine::fsm::VariableEntries& variables) {
  ability->Get<UnitReference>()->TargetUnit = target;
  CopyVarsToFsm(ability->AbilityFSM(), variables);
  ability->ApplyLogic(std::move(latch));
}

// Both lists are copies: the unit's own may change while its abilities are used.
void UseAbilities(UnitInstance::Abilities abilities, std::vector<engine::Ref<UnitInstance>> targets,
                  const engine::fsm::VariableEntries& variables, engine::Callback<> onComplete) {
  std::erase_if(abilities, [](const auto& ability) { return !ability; });
  auto count = static_cast<int>(abilities.size() * targets.size());
  if (count == 0) return onComplete ? onComplete() : void();
  auto latch = engine::Make<CountDownLatch>(count, std::move(onComplete));
  for (const auto& target : targets)
    for (const auto& ability : abilities)
      if (ability) ApplyAbility(ability, target, latch, variables);
}

void ApplyAbilitiesToTargets(UnitInstance* caster, const UnitInstance::Abilities& abilities,
                             const engine::fsm::VariableEntries& variables, bool needsTarget) {
  if (!caster || abilities.empty()) return;
  caster->SendEventToBuffs("ATTACK");
  if (caster->TargetingLogic && caster->TargetingLogic->AnyAlive())
    UseAbilities(abilities, *caster->TargetingLogic->Targets, variables);
  else if (!needsTarget)
    UseAbilities(abilities, {nullptr}, variables);
}

}  // namespace game
