/*
 * Drives the windows, screens and feature doors as a player would: in, out by the back key or a
 * button, and in again. The fixture gives the player some of everything and leaves one window
 * open, above which the others are tried. Open and IsOpen are the common steps of the window
 * tests. ReadableTest builds on the same fixture and looks for unreadable texts in each language,
 * at three widths and in each tab.
 */
#include "app/Scenes.h"
#include "app/TextCheck.h"
#include "app/Tour.h"
#include "engine/draw/Screen.h"
#include "engine/text/Language.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "features/mainscreen/MainScreenView.h"
#include "features/profile/ChangePlayerNameDialog.h"
#include "gallery/Belongings.h"
#include "gallery/DialogSample.h"
#include "init.pb.h"
#include "model/PlayerData.h"
#include "model/UnlockPrototype.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/GameStateManager.h"
#include "ui/GlassPaneManager.h"
#include "ui/TabStrip.h"

namespace app {
namespace {

using namespace engine;
using game::PlayerData, game::AbstractDialog, game::DialogManager, game::GameStateManager;

class WindowsTest : public game::MainScreenTest {
 protected:
  WindowsTest() {
    MayDiffer.insert(Everything);
    LoadSampleBundle("extra_rougelikeanimation");
    DeclareScenes();  // brings the classes that only templates name
    gallery::OwnSomeOfEverything();
    // Over another window the closed ones are kept, and opened again as they are.
    DialogManager::PopDialog<game::ChangePlayerNameDialog>("below");
  }

  // A floating dialog doesn't count as open, even while it shows.
  static bool IsOpen(const std::string& name) {
    AbstractDialog* dialog = DialogManager::GetDialogByName(name);
    return dialog && dialog->IsShowing() && !dialog->IsFloating();
  }

  // Answers whether the window still stands after a second, so one that goes by itself gives false
  // and the tests pass it over.
  bool Open(const std::string& name) {
    AbstractDialog* dialog = DialogManager::PopDialog(name);
    if (dialog->IsShowing()) gallery::AnyDialogSample::Show(dialog);
    Play(1);
    return IsOpen(name);
  }
  // None where a question has to be answered.
  static SceneObject* CloseButton(const std::string& name) {
    // The name may stand on the button or on the object around it; the first match is taken. The
    // dialog must exist, so this is called only after Open has succeeded.
    for (auto* button : DialogManager::GetDialogByName(name)->Host()->GetAllInTree<ui::Button>())
      for (const SceneObject* object : {button->Host(), button->Host()->Parent()})
        if (object->Name() == "Close" || object->Name() == "BackButton") return button->Host();
    return nullptr;
  }
};

TEST_F(WindowsTest, EachClosesByItsButtonAndByTheBackKeyAndOpensAgain) {
  // These want an answer first, or end with their battle.
  const std::set<std::string> stay = {"AdSureDialog",
                                      "IntroDialog",
                                      "LevelUpDialog",
                                      "PVEBattleRewardDialog",
                                      "PvpBattleFailDialog",
                                      "PvpBattleWinDialog",
                                      "RewardChestOpenDialog",
                                      "ServerGiftRewardDialog",
                                      "StartBox"};
  int count = 0;
  for (const std::string& name : Tour::Dialogs()) {
    // The names in stay are tested first, so those windows aren't opened at all.
    if (stay.contains(name) || !Open(name)) continue;  // it belongs to a battle, or goes by itself
    ++count;
    for (auto* view :
         DialogManager::GetDialogByName(name)->Host()->GetAllInTree<ui::ScrollView>(Include::Inactive))
      EXPECT_EQ(view->Host()->LocalScale(), Vector3(1)) << name << " would scroll over its edge";
    PressKey(Key::Escape);
    Play(0.5);
    EXPECT_FALSE(IsOpen(name)) << name << " and the back key";
    // ASSERT, not EXPECT: the next steps need the dialog and can't go on without it.
    ASSERT_TRUE(Open(name)) << name << " after the back key";
    if (SceneObject* button = CloseButton(name)) {
      Click(button);
      Play(0.5);
      EXPECT_FALSE(IsOpen(name)) << name << " and its button";
      EXPECT_TRUE(Open(name)) << name << " after its button";
    }
    // Closed by code this time, so that the next window doesn't open above this one.
    DialogManager::GetDialogByName(name)->CloseDialog();
    Play(0.5);
  }
  // Guards against a run in which nearly all windows are passed over and the test still succeeds.
  EXPECT_GT(count, 100);
}

TEST_F(WindowsTest, TheBackKeyLeadsOutOfEachScreen) {
  DialogManager::CloseAll();
  for (const std::string& name : Tour::Screens()) {
    if (name == "MainScreenState") continue;
    GameStateManager::SwitchToState<game::MainScreenState>();
    Play(5);
    GameStateManager::SwitchToState(name);
    Play(5);
    // Proves that the screen was really entered. Otherwise the check after the back key would pass
    // without any way back.
    ASSERT_FALSE(IsIn("home_screen")) << name;
    PressKey(Key::Escape);
    Play(5);
    EXPECT_TRUE(IsIn("home_screen") || IsIn("world_map")) << name;
  }
}

TEST_F(WindowsTest, EachDoorLeadsInAndBackAndInAgain) {
  // The fixture's window must go: enter() answers the current dialog first and would name that one
  // for a door that leads to a screen.
  DialogManager::CloseAll();
  // The stages of all rows are added before any door is tried.
  for (const game::UnlockPrototype& row : game::UnlockDatas)
    AddStage({row.UnLockStage[0], row.UnLockStage[1], row.UnLockStage[2]});
  // One assignment sets the chapter in the game and on the server, so both say 4.
  PlayerOnServer->Kept<Init>().set_curchapterid(PlayerData::Get().CurMaxChapterID = 4);
  // Answers where the door has led, as one string: the id of the dialog on top, or the name of the
  // state when there is none. "home_screen" thus means that nothing opened.
  auto enter = [this](const std::string& feature) {
    game::FeatureDoor::Enter(feature);
    Play(3);
    PlayUntil([] { return !game::GlassPaneManager::IsBlocking(); });  // it shows first what is new there
    AbstractDialog* dialog = DialogManager::CurrentDialog();
    return dialog ? dialog->Id() : GameStateManager::CurrentState()->GetStateName();
  };
  int count = 0;
  for (const game::UnlockPrototype& row : game::UnlockDatas) {
    if (!game::FeatureDoor::IsOpen(row.Id)) continue;  // it comes and goes
    ++count;
    const std::string inside = enter(row.Id);
    EXPECT_NE(inside, "home_screen") << row.Id;
    PressKey(Key::Escape);
    Play(3);
    EXPECT_TRUE(IsIn("home_screen") && !DialogManager::CurrentDialog()) << row.Id;
    // The second visit must end in the same place as the first, not merely somewhere.
    EXPECT_EQ(enter(row.Id), inside) << row.Id << " once more";
    PressKey(Key::Escape);
    Play(3);
  }
  // Closed doors are passed over, so this makes sure that enough were open to be tried.
  EXPECT_GT(count, 20);
}

// By language. What belongs to battles is seen by the tour.
class ReadableTest : public WindowsTest, public testing::WithParamInterface<const char*> {
 protected:
  // On a tablet, a computer and a long phone.
  void ExpectReadable(const std::string& name) {
    // With a height of 720 these are 4:3, 16:9 and 20:9. The screen keeps the last width, so the
    // next window or tab opens at 1600 and is then narrowed.
    for (int width : {960, 1280, 1600}) {
      Screen::SetSize(width, 720);
      Play(0.2);
      // ADD_FAILURE doesn't end the test, so one run reports the flaws of all windows.
      for (const std::string& flaw : FindUnreadableTexts())
        ADD_FAILURE() << name << ", " << width << " wide: " << flaw;
    }
  }
};

TEST_P(ReadableTest, EachTextCanBeRead) {
  Language::SetCurrent(GetParam());
  for (const std::string& name : Tour::Dialogs()) {
    // Each window stands alone here, so a text found belongs to it and not to one below.
    DialogManager::CloseAll();
    Frame();
    if (!Open(name)) continue;
    ExpectReadable(name);
    for (Ref<game::TabStrip> tabs :
         DialogManager::GetDialogByName(name)->Host()->GetAllInTree<game::TabStrip>())
      for (const game::Tab& tab : std::vector(tabs->Tabs)) {
        // As a tab may rebuild the window, the strip is held by a Ref and its tabs are copied; a
        // destroyed strip ends its loop.
        if (!tabs) break;
        tabs->Choose(tab.Id);
        Play(0.3);
        ExpectReadable(name + ", tab " + tab.Name);
      }
  }
}

INSTANTIATE_TEST_SUITE_P(Languages, ReadableTest, testing::Values("English", "German", "Spanish"));

}  // namespace
}  // namespace app
