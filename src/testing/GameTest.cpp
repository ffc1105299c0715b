#include "testing/GameTest.h"

#include "foundation/StepRoutineManager.h"
#include "model/DataManager.h"
#include "net/CommandManager.h"
#include "net/SessionManager.h"
#include "startup/AssetBundleManager.h"
#include "startup/GameManager.h"
#include "startup/LoadingManager.h"
#include "ui/GameScreen.h"

namespace game {

GameTest::GameTest() {
  Managers->Add<StepRoutineManager>();
  Managers->Add<GameManager>();
  Managers->Add<AssetBundleManager>();
  Managers->Add<LoadingManager>();
  Managers->Add<DataManager>();
  Managers->Add<CommandManager>();
  Managers->Add<SessionManager>();
  MakeGameScreen();
}

void GameTest::LoadSampleTables() {
  AssetBundleManager::Instance()->OnInitAssetBundleInfo(
      "extra_gamedata", engine::Bundle::Load("sample/content/bundles/extra_gamedata"));
  GameManager::OnInitStaticDataTableManager();
}

}  // namespace game
