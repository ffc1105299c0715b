/*
 * Runs a list of routines strictly in order, either across frames on a component or to their end
 * within the call.
 */
#include "foundation/older/SceneObjectExtensions.h"

namespace game {

using engine::Routine;

namespace {

// Takes the list by value, because it must outlive the caller's while the routine is suspended.
Routine RunInOrder(std::vector<Routine> routines) {
  for (const Routine& routine : routines) co_await routine;
}

}  // namespace

engine::RoutineHandle SceneObjectExtensions::StartStepRoutines(engine::Component* behaviour,
                                                               std::vector<Routine> routines) {
  return behaviour->StartRoutine(RunInOrder(std::move(routines)));
}

void SceneObjectExtensions::StartStepRoutineInstant(const std::vector<Routine>& routines) {
  for (const Routine& routine : routines)
    while (routine.Advance()) continue;
}

}  // namespace game
