/*
 * Starts routines for code without a component, on the current battle when called inside one and
 * otherwise on this manager.
 */
#include "foundation/StepRoutineManager.h"

#include "engine/scene/Battle.h"
#include "foundation/Managers.h"
#include "foundation/ServiceLocator.h"

namespace game {

engine::RoutineHandle StepRoutineManager::Process(engine::Routine work) {
  engine::Component* owner = this;
  if (engine::Battle::IsInside()) owner = engine::Battle::Current();
  // Without an owner the work is not started, and the handle is empty.
  return owner ? owner->StartRoutine(std::move(work)) : engine::RoutineHandle();
}

void StepRoutineManager::OnCreate() {
  ServiceLocator::Register<IStepRoutineService>(this);
}

void StepRoutineManager::OnDestroy() {
  // A later manager may have replaced this one; its registration must stay.
  if (ServiceLocator::FindService<IStepRoutineService>() == this)
    ServiceLocator::Unregister<IStepRoutineService>();
}

MANAGER(StepRoutineManager)

}  // namespace game
