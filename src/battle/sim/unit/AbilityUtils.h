#pragma once

#include "battle/sim/unit/UnitInstance.h"
#include "engine/fsm/Parameter.h"
#include "foundation/CountDownLatch.h"

namespace game {

// Uses each ability on each target; none stands for nobody. `onComplete` is called when the last one is done,
// at once without any.
void UseAbilities(UnitInstance::Abilities abilities, std::vector<engine::Ref<UnitInstance>> targets,
                  const engine::fsm::VariableEntries& variables = {}, engine::Callback<> onComplete = {});
// Those of a blow, on whom the unit fights. Where none of them lives, they are used on nobody, or not at all
// if they need a target.
void ApplyAbilitiesToTargets(UnitInstance* caster, const UnitInstance::Abilities& abilities,
                             const engine::fsm::VariableEntries& variables = {}, bool needsTarget = true);
void ApplyAbility(AbilityLogic* ability, UnitInstance* target, engine::Pin<CountDownLatch> latch,
                  const engine::fsm::VariableEntries& variables = {});

// Values for the variables of another machine, by name. One that it doesn't have is left out; one of another
// kind throws.
void CopyVarsToFsm(engine::fsm::Machine* machine, const engine::fsm::VariableEntries& variables);

}  // namespace game
