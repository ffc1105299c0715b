#include "testing/GameTest.h"

#include "foundation/EventManager.h"
#include "foundation/StepRoutineManager.h"
#include "foundation/TimeManager.h"
#include "startup/AssetBundleManager.h"
#include "startup/GameManager.h"

namespace game {

GameTest::GameTest() {
  Managers->Add<StepRoutineManager>();
  Managers->Add<EventManager>();
  Managers->Add<TimeManager>();
  Managers->Add<AssetBundleManager>();
  Managers->Add<GameManager>();
}

}  // namespace game
