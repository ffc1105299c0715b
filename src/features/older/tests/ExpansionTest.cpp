/*
 * Checks when ObbLoader moves on to its next scene: at once by default, or only after the second
 * part of the game has been fetched. An empty scene stands for the game, and its name tells
 * whether it has begun.
 */
#include "engine/device/services/ExpansionFiles.h"
#include "engine/io/Files.h"
#include "engine/scene/World.h"
#include "features/older/expansion/ObbLoader.h"
#include "testing/GameTest.h"

namespace game {
namespace {

class ExpansionTest : public GameTest {
 protected:
  ExpansionTest() {
    engine::World::DeclareScene("Next", [] {});
    // Loader exists already, since members are initialized before the constructor's body runs.
    Loader->NextScene = "Next";
  }

  static bool HasBegun() { return engine::World::SceneName() == "Next"; }

  ObbLoader* Loader = engine::SceneObject::Create("Loader")->Add<ObbLoader>();
};

TEST_F(ExpansionTest, APackageAloneGoesOnAtOnce) {
  RunSeconds(0.1f);
  EXPECT_TRUE(HasBegun());
}

TEST_F(ExpansionTest, TheGameBeginsWhenItsOtherPartHasCome) {
  auto* settings = new engine::TextAsset(R"({"useObb": true})");
  Loader->EditorSettingsFile = settings;
  auto& store = engine::FakeExpansionFiles::Get();
  store.PresentFolder = engine::Files::PersistentFolder();
  const std::string path = *store.PresentFolder + "/main.obb";
  engine::Files::Write(path, "all of it");
  store.Fetches.Next(path, 3);
  // Looks at 2.5 and then at 4 seconds, on either side of the 3 given to the fetch.
  RunSeconds(2.5f);
  EXPECT_FALSE(HasBegun());
  RunSeconds(1.5f);
  EXPECT_TRUE(HasBegun());
  DestroyNow(settings);
}

}  // namespace
}  // namespace game
