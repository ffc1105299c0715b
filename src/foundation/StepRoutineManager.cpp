#include "foundation/StepRoutineManager.h"

#include "foundation/Managers.h"
#include "foundation/ServiceLocator.h"

namespace game {

void StepRoutineManager::OnCreate() {
  ServiceLocator::Register<IStepRoutineService>(this);
}

void StepRoutineManager::OnDestroy() {
  if (ServiceLocator::FindService<IStepRoutineService>() == this)
    ServiceLocator::Unregister<IStepRoutineService>();
}

MANAGER(StepRoutineManager)

}  // namespace game
