#include "battle/sim/driver/StageManager.h"
#include "engine/audio/AudioSource.h"
#include "engine/io/Resources.h"
#include "engine/scene/Template.h"
#include "foundation/AudioManager.h"
#include "foundation/VideoManager.h"
#include "init.pb.h"
#include "model/PlayerArmy.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "startup/GoodToKnowPage.h"
#include "startup/TitleScreenView.h"
#include "testing/ServerTest.h"
#include "ui/ScreenNews.h"

namespace game {
namespace {

class TitleScreenTest : public ServerTest {
 protected:
  TitleScreenTest() {
    for (const char* bundle : {"extra_screen", "extra_corvaletophud", "extra_mainstage", "extra_movie"})
      LoadSampleBundle(bundle);
    PlayerOnServer = &Server.AllPlayers().Add("test device");
  }
  void Begin() {
    Login();
    TitleScreenView::LetIn();
  }
  static bool IsFilmShown() { return VideoManager::Instance()->videoPlayer->IsPlaying(); }
  static bool IsInLobby() {
    AbstractGameState* state = GameStateManager::CurrentState();
    return state && state->GetStateName() == "home_screen" && !GameStateManager::Transitioning();
  }
};

TEST_F(TitleScreenTest, ANewPlayerSeesTheFilmAndIsInHisFirstBattle) {
  Begin();
  ASSERT_TRUE(IsFilmShown());
  VideoManager::Instance()->SkipCurClip();
  ASSERT_TRUE(PlayUntil([] { return StageManager::FindBattle() && StageManager::FindBattle()->IsRunning; }));
  EXPECT_EQ(StageManager::FindBattle()->Id, (BattleId{BattleType::Story, 1, 1, 1}));
  EXPECT_TRUE(StageManager::Instance()->PlayerArmy->TowerUnit());
}

TEST_F(TitleScreenTest, WhoCannotFightYetIsNotLeftAtTheTitle) {
  Server.Misbehave = {.Refuse = 1, .Only = "battle.start"};
  ExpectError("Server Unexpected Error 5002");
  Begin();
  VideoManager::Instance()->SkipCurClip();
  EXPECT_TRUE(PlayUntil(&IsInLobby));
}

TEST_F(TitleScreenTest, EverybodyElseComesToTheMainScreen) {
  AddStage({1, 1, 2}, false);
  bool isTold = false;
  OnScreenNews() +=
      {engine::Nobody, [&](ScreenNews news) { isTold |= news == ScreenNews::GameEntered && IsInLobby(); }};
  Begin();
  EXPECT_FALSE(IsFilmShown());
  EXPECT_TRUE(PlayUntil([&] { return isTold; }));
}

TEST_F(TitleScreenTest, EachStartIntroducesAnotherHero) {
  Login();
  auto introduced = [this] {
    engine::SceneObject* title = engine::Instantiate("UI/Screen/TitleScreenView");
    title->Get<TitleScreenView>()->Loading->SetActive(true);
    auto* page = title->GetInTree<GoodToKnowPage>();
    EXPECT_TRUE(PlayUntil([&] { return !page->Name->Term.empty(); }));
    return page->Name->Term;
  };
  const std::string first = introduced();
  PlayerData::Get().Record<PlayerHistoryTracking>().IncrementTrackedInfo(TrackedInfoKey::TotalBootupTime);
  EXPECT_NE(introduced(), first);
}

TEST_F(TitleScreenTest, AfterAPauseTheMusicOfTheBattleGoesOn) {
  engine::SceneObject* title = engine::Instantiate("UI/Screen/TitleScreenView");
  title->Get<TitleScreenView>()->Activate(nullptr);
  auto* music = engine::World::FindObject("AudioSource (Music)")->Get<engine::AudioSource>();
  EXPECT_FALSE(music->Clip) << "he may be in the lobby soon";
  ASSERT_TRUE(PlayUntil([&] { return music->Clip; }));
  EXPECT_EQ(music->Clip->Name(), "title");
  title->SetActive(false);
  AudioManager::Instance()->PlayMusic(engine::Resources::Find<engine::AudioClip>("Music/battle"), true);
  engine::FrameLoop::Pause(true);
  engine::FrameLoop::Pause(false);
  EXPECT_EQ(music->Clip->Name(), "battle");
}

}  // namespace
}  // namespace game
