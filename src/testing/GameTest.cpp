/*
 * Builds the game for a test: Start creates the root object with its GameManager, then the screen,
 * and clears what the device has recorded so far. Restart destroys all roots first and then goes
 * the same way.
 */
#include "testing/GameTest.h"

#include "data/AssetBundleManager.h"
#include "data/DataTableManager.h"
#include "engine/device/Device.h"
#include "engine/scene/Template.h"
#include "startup/GameManager.h"
#include "ui/GameScreen.h"

namespace game {

GameTest::GameTest() {
  Start();
}

void GameTest::Restart() {
  // Walks a copy, since destroying a root changes the list of roots.
  for (engine::SceneObject* root : std::vector(engine::World::Roots())) DestroyNow(root);
  Start();
}

void GameTest::Start() {
  Managers = engine::SceneObject::Create("GameManager");
  Managers->Add<GameManager>();
  MakeGameScreen();
  engine::Device::Recorded().clear();  // the start of the game
}

engine::SceneObject* GameTest::FromTemplate(const std::string& content, engine::SceneObject* parent) {
  engine::SceneObject* original = engine::ReadTemplate("Test", content);
  engine::SceneObject* copy = engine::Instantiate(original, parent);
  // Only the copy is left in the test.
  DestroyNow(original);
  return copy;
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
