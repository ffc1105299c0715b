#pragma once

#include "battle/sim/unit/UnitInstance.h"
#include "engine/fsm/Parameter.h"
#include "foundation/CountDownLatch.h"

namespace game {

// Uses abilities of a unit on each of its targets. Where none of them lives, they are used on nobody, or not
// at all if they need a target: then the answer is false. `onComplete` is called when the last one is done.
bool ApplyAbilitiesToTargets(UnitInstance* caster, const UnitInstance::Abilities& abilities,
                             const engine::fsm::VariableEntries& variables = {}, bool needsTarget = true,
                             engine::Callback<> onComplete = {});
void ApplyAbility(AbilityLogic* ability, UnitInstance* target, engine::Pin<CountDownLatch> latch,
                  const engine::fsm::VariableEntries& variables = {});

// Values for the variables of another machine, by name. One that it doesn't have is left out; one of another
// kind throws.
void CopyVarsToFsm(engine::fsm::Machine* machine, const engine::fsm::VariableEntries& variables);

}  // namespace game
