#include "testing/GameTest.h"

#include "data/DataTableManager.h"
#include "startup/AssetBundleManager.h"
#include "startup/GameManager.h"
#include "ui/GameScreen.h"

namespace game {

GameTest::GameTest() {
  Managers->Add<GameManager>();
  MakeGameScreen();
}

void GameTest::LoadSampleTables() {
  AssetBundleManager::Instance()->OnInitAssetBundleInfo(
      "extra_gamedata", engine::Bundle::Load("sample/content/bundles/extra_gamedata"));
  DataTableManager::LoadConfigData();
}

}  // namespace game
