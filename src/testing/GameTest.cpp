#include "testing/GameTest.h"

#include "foundation/StepRoutineManager.h"
#include "startup/AssetBundleManager.h"
#include "startup/GameManager.h"

namespace game {

GameTest::GameTest() {
  Managers->Add<StepRoutineManager>();
  Managers->Add<GameManager>();
  Managers->Add<AssetBundleManager>();
}

}  // namespace game
