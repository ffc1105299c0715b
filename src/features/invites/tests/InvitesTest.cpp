/*
 * Tests invitations from both sides, with a second player on the test server as the friend. The
 * fixture logs in and opens the dialog before each test, and the helpers type codes and claim
 * rewards by clicking as a player would. What happens on the friend's side is set or read directly
 * in his server record. After each step the tests wait until requests have settled, because record
 * and dialog change only with the replies.
 */
#include "engine/device/Device.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "features/invites/PlayerServeCode.h"
#include "features/invites/ServeCodeMainDialog.h"
#include "features/tasks/TaskData.h"
#include "init.pb.h"
#include "model/PlayerData.h"
#include "serveCode.pb.h"
#include "server/Visit.h"
#include "testing/ServerTest.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/RedPointSystem.h"
#include "ui/RewardDialog.h"
#include "ui/TabStrip.h"

namespace game {
namespace {

class InvitesTest : public ServerTest {
 protected:
  InvitesTest() {
    Login();
    Open();
  }
  void Open() {
    // Closing everything first means that the dialog found below is the one opened now, so Open
    // can be called again after a new login.
    DialogManager::CloseAll();
    FeatureDoor::Enter("Invites");
    PlayUntil(&HasSettled);
    Play(1);
    Dialog = DialogManager::FindDialog<ServeCodeMainDialog>();
  }
  void Type(const std::string& code) {
    Dialog->Input->SetValue(code);
    Click(Dialog->Enter);
    PlayUntil(&HasSettled);
    Play(1);
  }
  void ClaimFirst() {
    Click(engine::World::FindObject("Claim"));
    // A failed ASSERT leaves only this helper, not the test that called it.
    ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<RewardDialog>(); }));
    PlayUntil(&HasSettled);
  }
  static const PlayerServeCode& Invites() { return PlayerData::Get().Record<PlayerServeCode>(); }
  static bool HasNews() { return RedPointSystem::Holds(RedPointFunctionBranch::IsHasReceiveSeverCodeTask); }

  engine::Ref<ServeCodeMainDialog> Dialog;
};

TEST_F(InvitesTest, TheCodeOfAFriendBringsTasksToBoth) {
  MayDiffer.insert({"level"});
  server::Player& inviter = Server.AllPlayers().Add("device of a friend");
  server::Visit::TakeAll(inviter);
  const std::string code = inviter.Kept<ServeCodeResponse>().code();
  // Three codes are refused in turn: one that nobody has, the player's own, and that of a friend
  // whose level is too low.
  Type("NOBODY");
  Type(Invites().MyServeCode);
  Type(code);
  EXPECT_EQ(Invites().MyBuildServeCode, "") << "the friend is too young to invite anybody";
  inviter.Kept<Init>().set_playerlevel(30);
  // The same code works once the friend has reached level 30, even with a space in front and in
  // small letters.
  Type(" " + engine::ToLower(code));
  ASSERT_EQ(Invites().NewTasks.size(), 4u);
  EXPECT_FALSE(Dialog->Enter->IsActive());
  EXPECT_FALSE(HasNews());

  // The level is raised on the server only, and nothing is fetched here, so the mark can appear
  // only if the server reports the progress by itself.
  PlayerOnServer->Kept<Init>().set_playerlevel(5);
  ASSERT_TRUE(PlayUntil(&HasNews)) << "he hears of it by himself";
  Play(1);
  ClaimFirst();
  EXPECT_EQ(Invites().NewTasks[0]->State, TaskState::Complete);
  EXPECT_FALSE(HasNews());

  server::Visit::TakeAll(inviter);
  // The friend's first task has counted one invited player who came this far.
  EXPECT_EQ(inviter.Kept<ServeCodeResponse>().oldtask(0).schedule(), 1);
}

TEST_F(InvitesTest, WhoeverIsOldEnoughGivesHisCodeAway) {
  constexpr int mine = static_cast<int>(ServeCodeTaskBtnType::MyServeCode);
  Dialog->Tabs->Choose(mine);
  // The new player is below the inviters' level, so OnTab has put him back on the other tab.
  EXPECT_NE(Dialog->Tabs->Chosen(), mine);

  PlayerOnServer->Kept<Init>().set_playerlevel(30);
  server::Player& invited = Server.AllPlayers().Add("device of a friend");
  // The friend's record is written as if he had already entered the player's code. The new login
  // then brings the player both his higher level and the inviter's task.
  invited.Kept<ServeCodeResponse>().set_writecode(Invites().MyServeCode);
  Login();
  Open();
  Dialog->Tabs->Choose(mine);
  Play(1);
  Click(Dialog->Copy);
  EXPECT_EQ(engine::Device::Clipboard(), Invites().MyServeCode);
  EXPECT_TRUE(HasNews());
  ClaimFirst();
  EXPECT_FALSE(HasNews());
}

}  // namespace
}  // namespace game
