#include "testing/GameTest.h"

#include "foundation/EventManager.h"
#include "foundation/StepRoutineManager.h"
#include "foundation/TimeManager.h"
#include "model/DataManager.h"
#include "net/CommandManager.h"
#include "net/SessionManager.h"
#include "startup/AssetBundleManager.h"
#include "startup/LoadingManager.h"

namespace game {

GameTest::GameTest() {
  Managers->Add<StepRoutineManager>();
  Managers->Add<EventManager>();
  Managers->Add<TimeManager>();
  Managers->Add<AssetBundleManager>();
  Managers->Add<LoadingManager>();
  Managers->Add<DataManager>();
  Managers->Add<CommandManager>();
  Managers->Add<SessionManager>();
}

}  // namespace game
