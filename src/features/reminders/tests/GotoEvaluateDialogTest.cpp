/*
 * Plays the evaluate dialog with a logged-in player and a fake store. The tests show that the
 * reward follows from the first click, not from opening the dialog or from the store's answer, and
 * that it is given once.
 */
#include "features/reminders/GotoEvaluateDialog.h"

#include "engine/device/services/StoreReview.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "model/PlayerData.h"
#include "settings/SettingUtil.h"
#include "testing/ServerTest.h"
#include "ui/DialogManager.h"

namespace game {

namespace {

class GotoEvaluateDialogTest : public ServerTest {
 protected:
  GotoEvaluateDialogTest() { Login(); }

  static engine::Ref<GotoEvaluateDialog> Open() { return DialogManager::PopDialog<GotoEvaluateDialog>(); }
  // Compares the exact balance after one reward, so a second grant would fail as well.
  static bool HasReward() { return PlayerData::Get().GetAmount(PlayerDataKey::Diamond) == 360; }
};

TEST_F(GotoEvaluateDialogTest, WhoRatesTheGameGetsAReward) {
  auto dialog = Open();
  dialog->CloseDialog();
  Play(2);
  EXPECT_FALSE(HasReward()) << "he has not rated";

  dialog = Open();
  dialog->GotoEvaluateClick();
  // Longer than the half second after which the button turns, so the next click closes the dialog.
  Play(1);
  EXPECT_EQ(engine::FakeStoreReview::Get().Calls.back(), "Launch(ticket)");
  EXPECT_EQ(SettingUtil::GetPlayerInt(EPlayerSettingKey::Evaluated), 1);
  ASSERT_TRUE(dialog->IsShowing());
  EXPECT_TRUE(HasReward());
  EXPECT_EQ(dialog->EvaluateButtonText->Get<engine::ui::Label>()->Text(), "Done")
      << "nothing is left to claim";
  dialog->GotoEvaluateClick();
  EXPECT_FALSE(DialogManager::CurrentDialog());
}

TEST_F(GotoEvaluateDialogTest, WhoBeginsGetsItOnceInWhateverWayHeLeaves) {
  Open()->GotoEvaluateClick();
  EXPECT_TRUE(PlayUntil(&HasReward)) << "his game may end while he rates it";
  // Leaving after the grant must not change the balance again.
  PressKey(engine::Key::Escape);
  Play(1);
  EXPECT_TRUE(HasReward());
}

TEST_F(GotoEvaluateDialogTest, AStoreThatCannotKeepsNobodyFromIt) {
  // The launch fails, but the click has requested the reward before Review even starts.
  engine::FakeStoreReview::Get().Launches.Next({.Error = "offline"});
  Open()->GotoEvaluateClick();
  EXPECT_TRUE(PlayUntil(&HasReward));
}

}  // namespace

}  // namespace game
