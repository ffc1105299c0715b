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

void GameTest::LoadSampleBundle(const std::string& name) {
  AssetBundleManager::Instance()->OnInitAssetBundleInfo(
      name, engine::Bundle::Load("sample/content/bundles/" + name));
}

void GameTest::LoadSampleTables() {
  LoadSampleBundle("extra_gamedata");
  DataTableManager::LoadConfigData();
}

}  // namespace game
