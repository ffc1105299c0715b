/*
 * Takes a player through lobby visits and checks which dialog, if any, asks him. The steps of a
 * test build on each other: visits counted, hours passed, wins and settings all carry over to the
 * next visit. The clock is advanced by hand, so the hours take no real time.
 */
#include "features/reminders/ReminderPopups.h"

#include "data/GameConfig.h"
#include "engine/ui/Toggle.h"
#include "features/oldmaps/MapTracking.h"
#include "features/reminders/LikeFbDialog.h"
#include "features/reminders/RateTheGameDialog.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "testing/GameTest.h"
#include "ui/DialogManager.h"

namespace game {

namespace {

class ReminderPopupsTest : public GameTest {
 protected:
  ReminderPopupsTest() {
    ::Init state;
    state.set_uid(7);
    DataManager::Instance()->BuildNativerPlayer(state);
    PlayerData::Get().Record<MapTracking>().MapCounter = 2;
    GameConfig::Change().AndroidAppStoreURL = "https://example.org/store";
    // The like reminder refuses while this address is empty.
    GameConfig::Change().Facebook.PageURL = "https://example.org/page";
  }

  // Stays in the lobby for a moment; answers what asks for a favour then.
  std::string VisitLobby() {
    ReminderPopups::Instance()->CheckForPopups();
    // Just over the second that Check waits, so the cancel below comes too late to stop it.
    RunSeconds(1.1f);
    ReminderPopups::Instance()->CancelPopupsCheck();
    AbstractDialog* dialog = DialogManager::CurrentDialog();
    return dialog ? dialog->Id() : "";
  }
  static void WaitHours(double hours) { engine::Clock::AdvanceForTest(hours * 3600); }
};

TEST_F(ReminderPopupsTest, ThePlayerIsAskedRarelyAndNotAgainIfHeSaysSo) {
  ReminderPopups::Instance()->CheckForPopups();
  ReminderPopups::Instance()->CancelPopupsCheck();  // a short look at the lobby is no visit
  RunSeconds(2);
  EXPECT_EQ(VisitLobby(), "");
  EXPECT_EQ(VisitLobby(), "RateTheGameDialog");
  // Escape leads to OnSkip, which reads the toggle, so it has to be set before.
  DialogManager::FindDialog<RateTheGameDialog>()->NeverAskAgainToggle->SetValue(true);
  PressKey(engine::Key::Escape);
  // The last dialog reset the counter; this visit raises it again, so that time alone refuses the
  // next one.
  VisitLobby();
  EXPECT_EQ(VisitLobby(), "") << "four hours have to pass";

  WaitHours(4.1);
  // Visits and time suffice, but the wins don't. Nothing is asked and the counter isn't reset, so
  // the visit after the tenth win can ask at once.
  EXPECT_EQ(VisitLobby(), "");
  PlayerData::Get().Record<PlayerHistoryTracking>().SetTrackedInfo(TrackedInfoKey::TotalBattleWon, 10);
  EXPECT_EQ(VisitLobby(), "LikeFbDialog");
  DialogManager::CloseAll();
  WaitHours(5);
  // 29 - 10 = 19, one win short.
  PlayerData::Get().Record<PlayerHistoryTracking>().SetTrackedInfo(TrackedInfoKey::TotalBattleWon, 29);
  VisitLobby();
  EXPECT_EQ(VisitLobby(), "") << "the next time takes 20 more wins";
}

TEST_F(ReminderPopupsTest, WhoWasKindIsNotAskedAgain) {
  VisitLobby();
  ASSERT_EQ(VisitLobby(), "RateTheGameDialog");
  DialogManager::FindDialog<RateTheGameDialog>()->OnRate();
  WaitHours(5);
  // Brings the counter up again, so that the visit below gets as far as the setting made by
  // OnRate.
  VisitLobby();
  EXPECT_EQ(VisitLobby(), "");
}

}  // namespace

}  // namespace game
