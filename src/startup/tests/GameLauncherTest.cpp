#include "startup/GameLauncher.h"

#include "data/AssetBundleManager.h"
#include "engine/device/Device.h"
#include "engine/io/Files.h"
#include "engine/io/Preferences.h"
#include "engine/ui/Label.h"
#include "engine/ui/Root.h"
#include "model/PlayerData.h"
#include "platform/TessilSDKDefinition.h"
#include "settings/SettingUtil.h"
#include "startup/AccountManager.h"
#include "startup/AdSureDialog.h"
#include "startup/ConfigFileParser.h"
#include "startup/StartBox.h"
#include "startup/update/VersionManager.h"
#include "testing/ServerTest.h"

namespace game {

namespace {

using engine::Files;

class GameLauncherTest : public ServerTest {
 protected:
  GameLauncherTest() {
    std::string package = Files::PackageFolder();
    Files::UseFolders({TestFolder() + "/package", Files::PersistentFolder(), Files::CacheFolder()});
    for (const char* name :
         {"/extra_gamedata.bundle", "/resources/Start/files.json", "/resources/Start/version.txt"})
      Files::Write(Files::PackageFolder() + name, Files::Read(package + name));
    Files::Write(ConfigFileParser::PackagePath("config.ini"),
                 "[SETTING]\nCONFIG_OF_PLATFORM_NAME = Test;\nCONFIG_OF_PUBLISHER_HOST = " +
                     Server.PublisherAddress() + ";\n");
  }

  void Launch() {
    HasEntered = false;
    engine::ui::Root* screen = engine::World::Find<engine::ui::Root>();
    screen->StartRoutine(Enter(screen->Host(), &HasEntered));
  }

  bool HasEntered = false;

 private:
  static engine::Routine Enter(engine::SceneObject* screen, bool* hasEntered) {
    co_await GameLauncher::Launch(screen);
    *hasEntered = true;
  }
};

TEST_F(GameLauncherTest, GoesFromAnEmptyFolderIntoTheGame) {
  Launch();
  ASSERT_TRUE(WaitUntil([&] { return engine::World::Find<AdSureDialog>(); }, 30));
  engine::World::Find<AdSureDialog>()->OnAgree();
  ASSERT_TRUE(WaitUntil([&] { return HasEntered; }, 30));
  EXPECT_TRUE(AssetBundleManager::GetAssetBundle("extra_gamedata"));
  EXPECT_FALSE(VersionManager::GetLocalSmallVersion().empty());
  std::string device = AccountManager::CurrentAccount()->DeviceId;
  int64_t uuid = PlayerData::Get().Uuid;
  EXPECT_NE(Files::Read(Files::PersistentFolder() + "/preferences.json").find(device), std::string::npos);

  // When the game reloads, it asks nothing and is the same player. What the disk has spoiled is mended.
  ExpectError("extra_gamedata");
  Files::Write(VersionManager::SaveFolder() + "/extra_gamedata", "rust");
  Launch();
  ASSERT_TRUE(WaitUntil([&] { return HasEntered; }, 30));
  EXPECT_EQ(PlayerData::Get().Uuid, uuid);
  EXPECT_TRUE(AssetBundleManager::GetAssetBundle("extra_gamedata"));
}

TEST_F(GameLauncherTest, TellsWhatHoldsItUpAndTriesAgain) {
  SettingUtil::SetAdPolicy(1);
  Server.Maintenance = R"([{"id": 99, "content": "Zurück"}, {"id": 0, "content": "Back\\nat noon"}])";
  Launch();
  auto box = [] { return engine::World::Find<StartBox>(); };
  ASSERT_TRUE(WaitUntil([&] { return box() && box()->IsShowing(); }, 30));
  EXPECT_EQ(box()->Text->Get<engine::ui::Label>()->Text(), "Back\nat noon");
  box()->OnMain();
  ASSERT_TRUE(WaitUntil([&] { return box() && box()->IsShowing(); }, 30));
  Server.Maintenance = "";
  box()->OnMain();
  EXPECT_TRUE(WaitUntil([&] { return HasEntered; }, 30));
}

TEST_F(GameLauncherTest, SaysWhenItCannotSaveAnything) {
  SettingUtil::SetAdPolicy(1);
  Files::Write(VersionManager::SaveFolder(), "a file where the folder should be");
  Launch();
  auto box = [] { return engine::World::Find<StartBox>(); };
  ASSERT_TRUE(WaitUntil([&] { return box() && box()->IsShowing(); }, 30));
  EXPECT_EQ(box()->Title->Get<engine::ui::Label>()->Text(), "The Trunk Is Stuck");
  Files::Delete(VersionManager::SaveFolder());
  box()->OnMain();
  EXPECT_TRUE(WaitUntil([&] { return HasEntered; }, 30));
}

// The device's number goes with the old installation.
TEST_F(GameLauncherTest, WhoWouldLoseHisAccountIsNotSentToInstallAnew) {
  engine::Preferences::Set("_Cached_AccountData_", "phone|Anonymous|12|34");
  Files::Delete(ConfigFileParser::PackagePath("config.ini"));
  ExpectError("config.ini");
  Launch();
  auto box = [] { return engine::World::Find<StartBox>(); };
  ASSERT_TRUE(WaitUntil([&] { return box() && box()->IsShowing(); }, 30));
  EXPECT_THAT(box()->Text->Get<engine::ui::Label>()->Text(), testing::HasSubstr("isn't linked"));
}

}  // namespace

}  // namespace game
