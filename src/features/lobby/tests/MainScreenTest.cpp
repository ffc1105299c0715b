/*
 * Plays through the home screen after a login, with real clicks and keys. One test enters a
 * battle, pauses it and comes back; the other checks that the back key asks before quitting. The
 * fixture brings both to a settled home screen, and their steps build on each other, since a click
 * needs the dialog that the step before has opened.
 */
#include "features/lobby/MainScreenView.h"

#include "battle/sim/driver/StageManager.h"
#include "engine/device/Device.h"
#include "engine/draw/Screen.h"
#include "features/battleprep/BattleReadyDialog.h"
#include "features/battleprep/PausedDialog.h"
#include "model/PlayerData.h"
#include "story.pb.h"
#include "testing/ServerTest.h"
#include "ui/DialogManager.h"
#include "ui/CostCell.h"
#include "ui/TipManagerDialog.h"

namespace game {

namespace {

class MainScreenTest : public ServerTest {
 protected:
  MainScreenTest() {
    LoadSampleBundle("extra_screen");
    LoadSampleBundle("extra_corvaletophud");
    Login();
    // The first battles can't be paused.
    Messages<::StoryInfo> stages;
    ::StoryInfo& stage = *stages.Add();
    stage.set_chapterid(1);
    stage.set_areaindex(2);
    stage.set_stageindex(1);
    // Puts the player at chapter 1, area 2, stage 1, past the battles without a pause, before the
    // home screen is entered.
    PlayerData::Get().UpdateLevelInfo(stages);
    GameStateManager::SwitchToState<MainScreenState>();
    PlayUntil([] { return IsIn("home_screen"); });
  }
  // The name alone is not enough: while a transition is running this is false whatever the current
  // state is called.
  static bool IsIn(const std::string& state) {
    return !GameStateManager::Transitioning() && GameStateManager::CurrentState()->GetStateName() == state;
  }
  // Takes a pointer to member, so a test can choose the button before the dialog exists. A failed
  // ASSERT_TRUE leaves this helper but not the test that called it.
  void Answer(engine::Ref<engine::SceneObject> TipManagerDialog::*button) {
    auto* question = DialogManager::FindDialog<TipManagerDialog>();
    ASSERT_TRUE(question);
    Play(0.5);
    Click(question->*button);
  }
};

TEST_F(MainScreenTest, IntoABattleAndBack) {
  Click(engine::World::FindObject("BattleButton"));
  ASSERT_TRUE(DialogManager::FindDialog<BattleReadyDialog>());
  Play(0.5);
  Click(DialogManager::FindDialog<BattleReadyDialog>()->Price->Host()->Parent());
  PlayUntil([] { return engine::World::FindObject("Ferry"); });
  Play(0.7);
  engine::Screen::SavePng("/tmp/results-ferry.png");
  ASSERT_TRUE(PlayUntil([] { return IsIn("battle") && StageManager::FindBattle()->IsRunning; }));
  Play(1);
  // Kept because a battle need not run at scale 1; closing the pause has to restore this very
  // value.
  float speed = engine::Clock::TimeScale();
  PressKey(engine::Key::Escape);
  EXPECT_EQ(engine::Clock::TimeScale(), 0);
  Play(0.5);
  engine::Screen::SavePng("/tmp/results-pause.png");
  PressKey(engine::Key::Escape);
  EXPECT_EQ(engine::Clock::TimeScale(), speed);
  // Pauses a third time round, as the way home leads through the pause dialog.
  PressKey(engine::Key::Escape);
  DialogManager::FindDialog<PausedDialog>()->BTN_BackToMainScreen();
  Answer(&TipManagerDialog::m_RightBtn);
  ASSERT_TRUE(PlayUntil([] { return IsIn("home_screen"); }));
  // The battle was left while paused at scale 0, which must not carry over to the home screen.
  EXPECT_EQ(engine::Clock::TimeScale(), 1);
}

TEST_F(MainScreenTest, TheBackKeyAsksBeforeTheGameEnds) {
  PressKey(engine::Key::Escape);
  // The key by itself must not quit; that takes the answer below.
  EXPECT_THAT(engine::Device::Recorded(), testing::IsEmpty());
  Answer(&TipManagerDialog::m_RightBtn);
  EXPECT_THAT(engine::Device::Recorded(), testing::ElementsAre("Quit"));
}

}  // namespace

}  // namespace game
