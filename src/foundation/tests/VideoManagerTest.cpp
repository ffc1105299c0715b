/*
 * Plays real clips through VideoManager and checks what surrounds them: the movie camera, the skip
 * panel, the music volume and the completion callback. A movie may end by itself, by a skip, by
 * another movie or by failing to start, and the callback has to come once in each case. Most
 * checks therefore compare the running count in Completed, along with IsIdle for the state of the
 * scene.
 */
#include "foundation/VideoManager.h"

#include "data/AssetBundleManager.h"
#include "data/DataTableManager.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Input.h"
#include "engine/io/Bundle.h"
#include "engine/io/Files.h"
#include "engine/io/Preferences.h"
#include "engine/scene/Template.h"
#include "foundation/AudioManager.h"
#include "reward.pb.h"
#include "settings/SettingUtil.h"
#include "startup/GameManager.h"
#include "testing/GameTest.h"
#include "ui/DialogManager.h"
#include "ui/TipManagerDialog.h"

namespace game {
namespace {

using engine::Files;
using engine::Nobody;
using engine::SceneObject;
using engine::World;

// Registers the bundle with the sample movie and counts completions. Completed is never reset
// within a test, so each expected number includes the movies before it.
class VideoManagerTest : public GameTest {
 protected:
  // The members below are initialized before this body runs, so the camera and the panel have to
  // be in the world as soon as GameTest is constructed.
  VideoManagerTest() {
    SettingUtil::UsePlayer(1);
    AssetBundleManager::Instance()->OnInitAssetBundleInfo(
        "extra_movie", engine::Bundle::Load(Files::PackageFolder() + "/extra_movie.bundle"));
    Frame();
  }
  void OnComplete() { ++Completed; }
  engine::Callback<> Complete = engine::Bind<&VideoManagerTest::OnComplete>(this);

  // Idle as before: camera and panel off, music back.
  bool IsIdle() { return !Camera->IsEnabled() && !SkipPanel->IsActive() && Audio->GetMusicVolume() == 0.7f; }

  engine::Camera* Camera = World::FindTagged("MovieCamera")->Get<engine::Camera>();
  SceneObject* SkipPanel = World::FindObject("VideoUIRoot")->Find("Root");
  SceneObject* SkipButton = SkipPanel->Find("VideoUIPanel/Btn");
  AudioManager* Audio = AudioManager::Instance();
  VideoManager* Videos = VideoManager::Instance();
  int Completed = 0;
};

TEST_F(VideoManagerTest, AStoryMoviePlaysOnceWhenItsChapterBegins) {
  int chapter = 1;
  // Stands in for the player's progress: only the chapter held in the local variable counts as
  // just begun.
  Videos->IsAtStartOfChapter = {Nobody, [&](int asked) { return asked == chapter; }};
  Videos->PlayMainStoryMovie(1, Complete);
  EXPECT_TRUE(Camera->IsEnabled());
  EXPECT_TRUE(SkipPanel->IsActive());
  EXPECT_EQ(Audio->GetMusicVolume(), 0);
  // Jumps to 0.1 seconds before the end. After 0.05 seconds the movie still runs; 0.1 more take it
  // past the end.
  Videos->videoPlayer->SetTime(Videos->videoPlayer->Length() - 0.1);
  RunSeconds(0.05f);
  EXPECT_EQ(Completed, 0);
  RunSeconds(0.1f);
  EXPECT_EQ(Completed, 1);
  EXPECT_EQ(Audio->GetMusicVolume(), 1) << "new players hear the music";
  EXPECT_EQ(engine::Preferences::Float("PlayerSettingsMusicVolume"), 1);

  Videos->PlayChapterMovie(1);
  EXPECT_FALSE(Camera->IsEnabled()) << "seen already";
  // Forgets which movies were seen, so that chapter 2 is refused only because the player has not
  // begun it, and chapter 1 can play again.
  SettingUtil::SetPlayerInt(EPlayerSettingKey::PLAYER_MOVIE, 0);
  Videos->PlayChapterMovie(2);
  EXPECT_FALSE(Camera->IsEnabled()) << "not there yet";
  Videos->PlayChapterMovie(1);
  EXPECT_TRUE(Camera->IsEnabled());
  engine::SendMessage(SkipButton, "OnClick");
  EXPECT_FALSE(Camera->IsEnabled());
}

TEST_F(VideoManagerTest, MissingMoviesDoNotHoldUpThePlayer) {
  // Each failure still has to call back exactly once, or whoever waits for the movie would never
  // go on. The cases are a missing chapter, a missing name, a draw without rewards and a player
  // that is switched off.
  ExpectError("Chapter9动画文件不存在");
  Videos->PlayMainStoryMovie(9, Complete);
  EXPECT_EQ(Completed, 1);
  EXPECT_TRUE(IsIdle());
  ExpectError("videoName:动画文件不存在");
  Videos->PlayVideo("NobodyFilmedThis", Complete);
  EXPECT_EQ(Completed, 2);
  Videos->PlayDrawCardVideo({}, Complete, true, 2);
  EXPECT_EQ(Completed, 3);
  EXPECT_TRUE(IsIdle());
  Videos->videoPlayer->SetEnabled(false);
  Videos->PlayVideo("Chapter1", Complete);
  EXPECT_EQ(Completed, 4) << "one that can't be played";
  EXPECT_TRUE(IsIdle());
}

TEST_F(VideoManagerTest, AnInterruptedMovieMayBringUpAnother) {
  // The second call interrupts the first movie, whose callback starts one in between. That one
  // gives way to the movie of the second call, so Completed is 1 while a movie still plays, and
  // the skip makes it 2.
  Videos->PlayVideo("Chapter1", {Nobody, [this] { Videos->PlayVideo("Chapter1", Complete); }});
  Videos->PlayVideo("Chapter1", Complete);
  EXPECT_EQ(Completed, 1) << "the one in between";
  EXPECT_TRUE(Camera->IsEnabled());
  Videos->SkipCurClip();
  EXPECT_EQ(Completed, 2);
  EXPECT_TRUE(IsIdle());
}

TEST_F(VideoManagerTest, WhatAMovieCoversIsOutOfReach) {
  engine::Ref<TipManagerDialog> dialog = DialogManager::PopDialog<TipManagerDialog>();
  dialog->Show(MessageBoxShowBtnType::ONE, "Guild/Leave");
  RunSeconds(1);
  // The position is taken while the dialog is in reach, so that the same point can be clicked
  // during the movie and after it.
  engine::Vector2 button = OnScreen(dialog->m_SureBtn);
  Videos->PlayVideo("Chapter1", Complete);
  Click(button);
  RunSeconds(1);
  EXPECT_TRUE(dialog);
  // The key must end the movie only; the dialog below has to survive it and then react to the next
  // click.
  PressKey(engine::Key::Escape);
  EXPECT_EQ(Completed, 1) << "the back key skips it";
  RunSeconds(1);
  EXPECT_TRUE(dialog);
  Click(button);
  RunSeconds(1);
  EXPECT_FALSE(dialog);

  Videos->PlayMainStoryMovie(1, Complete);
  Click(SkipButton);
  EXPECT_EQ(Completed, 2);
}

TEST_F(VideoManagerTest, ADrawShowsTheBestHeroesInOrder) {
  std::string movie = Files::Read("sample/content/bundles/extra_movie/Chapter1.webm");
  // One sample clip under four names is enough, as the test compares only the names. Peasant gets
  // a file too, so that its absence from the sequence can't come from a missing movie.
  for (const char* name : {"DrawCard2", "Knight", "Witch", "Peasant"})
    Files::Write(TestFolder() + "/movies/" + name + ".webm", movie);
  Files::Write(TestFolder() + "/data/td_unit_data.json", R"({"td_unit_data": [
    {"id": "Knight", "baseUnitID": 1, "race": "human", "qualityLevel": 3}, {"id": "Peasant", "baseUnitID": 2, "race": "human", "qualityLevel": 0},
    {"id": "Witch", "baseUnitID": 3, "race": "human", "qualityLevel": 3}]})");
  AssetBundleManager* bundles = AssetBundleManager::Instance();
  bundles->OnInitAssetBundleInfo("extra_movie", engine::Bundle::Load(TestFolder() + "/movies"));
  bundles->OnInitAssetBundleInfo("extra_gamedata", engine::Bundle::Load(TestFolder() + "/data"));
  // Has to follow the registration of the bundles, since the heroes are looked up in the rows
  // written above.
  DataTableManager::LoadConfigData();

  ::RewardList rewards;
  // Hero 2 has quality 0 and hero 9 has no row, so 3 and 1 remain: Witch, then Knight. That is the
  // order of the rewards, not of the table.
  for (int hero : {3, 2, 1, 9}) {
    ::Reward* reward = rewards.add_reward();
    reward->set_type(::HeroType);
    reward->set_id(hero);
  }
  Videos->PlayDrawCardVideo(rewards, Complete, true, 2);
  for (const char* name : {"DrawCard2", "Witch", "Knight"}) {
    EXPECT_EQ(Videos->videoPlayer->Clip->Name(), name);
    // Each press skips one clip. The key is released for a frame so that the next press counts as
    // a new one.
    engine::Input::SetKey({engine::Key('P')}, true);
    Frame();
    engine::Input::SetKey({engine::Key('P')}, false);
    Frame();
  }
  EXPECT_EQ(Completed, 1);
  EXPECT_TRUE(IsIdle());
}

}  // namespace
}  // namespace game
