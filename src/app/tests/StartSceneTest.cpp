/*
 * Checks that the start scene, a reload and the expansion scene each lead to the title, with one
 * of each manager.
 */
#include "app/Scenes.h"
#include "engine/testing/ScreenTest.h"
#include "foundation/EventManager.h"
#include "startup/GameManager.h"
#include "startup/TitleScreenView.h"
#include "ui/GlassPaneManager.h"

namespace app {
namespace {

using namespace game;
using engine::World;

class StartSceneTest : public engine::ScreenTest {
 protected:
  void ExpectTheTitle() {
    EXPECT_TRUE(RunUntil([] { return World::Find<TitleScreenView>(); }, 10));
    // Exactly one: a reload must not leave an old manager beside the new one.
    EXPECT_EQ(World::FindAll<GameManager>().size(), 1u);
    EXPECT_EQ(World::FindAll<EventManager>().size(), 1u);
    EXPECT_EQ(World::FindAll<GameStateManager>().size(), 1u);
  }
};

TEST_F(StartSceneTest, AReloadBeginsAgainWithTheTitle) {
  DeclareScenes();
  World::LoadScene(0);
  ExpectTheTitle();
  // Blocked on purpose, so that the last check shows that the reload lifts it.
  GlassPaneManager::BlockInput();
  engine::Ref<TitleScreenView> former = World::Find<TitleScreenView>();
  GameManager::ReloadGame();
  Frames(2);
  // The Ref is empty once its object is destroyed, so the title found next is a new one.
  EXPECT_FALSE(former);
  ExpectTheTitle();
  EXPECT_FALSE(GlassPaneManager::IsBlocking());
}

TEST_F(StartSceneTest, APackageWithoutExpansionFilesGoesOnToTheTitle) {
  DeclareScenes();
  World::LoadScene("Expansion");
  ExpectTheTitle();
}

}  // namespace
}  // namespace app
