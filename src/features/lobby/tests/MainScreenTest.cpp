#include "features/lobby/MainScreenView.h"

#include "engine/device/Device.h"
#include "testing/ServerTest.h"
#include "ui/DialogManager.h"
#include "ui/TipManagerDialog.h"

namespace game {

namespace {

class MainScreenTest : public ServerTest {
 protected:
  MainScreenTest() {
    LoadSampleBundle("extra_screen");
    LoadSampleBundle("extra_corvaletophud");
    Login();
    GameStateManager::SwitchToState<MainScreenState>();
    PlayUntil([] { return IsIn("home_screen"); });
  }
  static bool IsIn(const std::string& state) {
    return !GameStateManager::Transitioning() && GameStateManager::CurrentState()->GetStateName() == state;
  }
  void Answer(engine::Ref<engine::SceneObject> TipManagerDialog::*button) {
    auto* question = DialogManager::FindDialog<TipManagerDialog>();
    ASSERT_TRUE(question);
    Play(0.5);
    Click(question->*button);
  }
};

TEST_F(MainScreenTest, IntoABattleAndBack) {
  Click(engine::World::FindObject("BattleButton"));
  ASSERT_TRUE(PlayUntil([] { return IsIn("battle"); }));
  Play(1);
  PressKey(engine::Key::Escape);
  EXPECT_EQ(engine::Clock::TimeScale(), 0);
  Answer(&TipManagerDialog::m_LeftBtn);
  EXPECT_EQ(engine::Clock::TimeScale(), 1);
  PressKey(engine::Key::Escape);
  Answer(&TipManagerDialog::m_RightBtn);
  ASSERT_TRUE(PlayUntil([] { return IsIn("home_screen"); }));
  EXPECT_EQ(engine::Clock::TimeScale(), 1);
}

TEST_F(MainScreenTest, TheBackKeyAsksBeforeTheGameEnds) {
  PressKey(engine::Key::Escape);
  EXPECT_THAT(engine::Device::Recorded(), testing::IsEmpty());
  Answer(&TipManagerDialog::m_RightBtn);
  EXPECT_THAT(engine::Device::Recorded(), testing::ElementsAre("Quit"));
}

}  // namespace

}  // namespace game
