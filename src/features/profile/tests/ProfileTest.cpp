/*
 * Plays the profile features through their dialogs and commands against the test server. The tests
 * look at both ends: what PlayerData and the labels show in the game, and what the server keeps in
 * its Init. Replies and pushes take effect while Play or PlayUntil lets time pass, so a check on
 * their outcome has to come after one of these. Some requests are sent without a dialog, to see
 * that the server itself refuses what the player may not have.
 */
#include "battle.pb.h"
#include "battle/screen/BattleReadyDialog.h"
#include "data/GameConfig.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/TextInput.h"
#include "features/profile/ChangePlayerIconDialog.h"
#include "features/profile/ChangePlayerNameDialog.h"
#include "features/profile/Facts.h"
#include "features/profile/OtherPlayerInfoDialog.h"
#include "features/profile/PlayerAvatarFrames.h"
#include "features/profile/PlayerCommands.h"
#include "features/profile/PlayerInfoDialog.h"
#include "features/profile/PlayerLevelUpDialog.h"
#include "init.pb.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "player.pb.h"
#include "push.pb.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"
#include "ui/PlayerIconCell.h"
#include "ui/TabStrip.h"

namespace game {
namespace {

class ProfileTest : public MainScreenTest {};

TEST_F(ProfileTest, ThePlayerTakesAnotherNameOnceTheServerAgrees) {
  engine::Ref<ChangePlayerNameDialog> dialog = DialogManager::PopDialog<ChangePlayerNameDialog>();
  dialog->SetData();
  Play(1);
  dialog->NameInput->SetValue("");
  Click(dialog->NameInput->Host());
  // Far more letters than the field should take. The check below tells something only while
  // PlayerNameMaxLength is less than 100.
  Type(std::string(100, 'a'));
  EXPECT_EQ(std::ssize(dialog->NameInput->Value()), GameConfig::Get().PlayerNameMaxLength);
  dialog->NameInput->SetValue("");
  // The field has kept the focus from the click above, so the letters reach it without another
  // one.
  Type("Ada");

  constexpr int levelTooLow = 27;
  // Only the renaming is refused, so other requests go on as usual. After the refusal the dialog
  // must still be open and the old name in place.
  Server.Misbehave = {.Refuse = 1, .Only = "player.modifyName", .Code = levelTooLow};
  const engine::SceneObject* yes = dialog->Host()->Find("Board/Yes");
  Click(yes);
  EXPECT_TRUE(PlayUntil(&HasSettled));
  EXPECT_TRUE(dialog->IsShowing());
  EXPECT_NE(PlayerData::Get().Nickname(), "Ada");

  // The same button must now succeed with the text still in the field, without the name being
  // typed again.
  Server.Misbehave = {};
  Click(yes);
  // The dialog may be hidden or already gone by now, so the Ref is tested before it is asked.
  EXPECT_TRUE(PlayUntil([&] { return !dialog || !dialog->IsShowing(); }));
  EXPECT_EQ(PlayerData::Get().Nickname(), "Ada");
  EXPECT_EQ(PlayerOnServer->Kept<Init>().name(), "Ada");
}

TEST_F(ProfileTest, TwoLevelsAtOnceTellWhatBothHaveBrought) {
  MayDiffer.insert({"level"});
  ::LevelUpPush push;
  constexpr int stamina = 4;
  // Both levels go into one push, whose level ends at 17 while its rewards hold 10 * 16 = 160 and
  // 10 * 17 = 170 stamina. The dialog must tell their sum, 330, and count the cards from 15, the
  // level before both.
  for (int level : {16, 17}) {
    push.set_level(level);
    PlayerOnServer->Give({::ResourceType, stamina, 10 * level}, push);
  }
  PlayerOnServer->Push("push.levelUp", push);
  Server.SendPushes();
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<PlayerLevelUpDialog>(); }));
  const engine::SceneObject* lines = DialogManager::FindDialog<PlayerLevelUpDialog>()->Lines->Host();
  // Joins the old and the new figure with a space. A present has no old one, which is why the
  // expected " +330" begins with a space.
  auto figures = [](const engine::SceneObject* line) {
    return line->Find("Before")->Get<engine::ui::Label>()->Text() + " " +
           line->Find("Now")->Get<engine::ui::Label>()->Text();
  };
  // Cards come first in GainsBetween, yet their line is child 1, so the gains do not start at
  // child 0. Stamina comes last in that list and is looked up from the end.
  EXPECT_EQ(figures(lines->Child(1)), "15 17") << "levels of cards";
  EXPECT_EQ(figures(lines->Child(lines->ChildCount() - 1)), " +330");
}

TEST_F(ProfileTest, TheServerTakesNoNameThatTheGameWouldNot) {
  MayDiffer.insert({"name"});
  const struct {
    // Kept is what the server must hold after each request, in this order. Spaces around a name
    // are cut off; a name of nothing but spaces, or of 1000 letters, leaves the earlier "Ada" in
    // place.
    std::string Sent, Kept;
  } names[] = {{" Ada ", "Ada"}, {"  ", "Ada"}, {std::string(1000, 'a'), "Ada"}};
  for (const auto& [sent, kept] : names) {
    ModifyNameRequest request;
    request.set_playername(sent);
    // Sent without the dialog, so that its input field cannot shorten or stop the name first.
    ModifyNameCommand.Send(request);
    Play(1);
    EXPECT_EQ(PlayerOnServer->Kept<Init>().name(), kept) << sent;
  }
}

TEST_F(ProfileTest, ThePortraitLeadsToThePlayerWhoMayTakeANewName) {
  Click(engine::World::FindObject("Portrait"));
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<PlayerInfoDialog>(); }));
  DialogManager::FindDialog<PlayerInfoDialog>()->OnClickChangeNameBtn();
  auto* rename = DialogManager::FindDialog<ChangePlayerNameDialog>();
  rename->NameInput->SetValue("Mara");
  rename->OnClickYes();
  Play(1);
  DialogManager::CloseAll();
  Play(1);
  EXPECT_EQ(PlayerOnServer->Kept<Init>().name(), "Mara");
  // Looks at the label on the main screen as well, so the new name has to reach what is shown
  // there and not just the server.
  EXPECT_EQ(engine::World::FindObject("PlayerName")->Get<engine::ui::Label>()->Text(), "Mara");
}

TEST_F(ProfileTest, ThePlayerChoosesAFaceAndAFrameThatHeHas) {
  // A reference, so each later look at state sees what the server holds by then, while frame below
  // keeps the value from before the choice.
  Init& state = PlayerOnServer->Kept<Init>();
  const int frame = state.avatarframeid();
  DialogManager::PopDialog<PlayerInfoDialog>()->OnClickIcon();
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<ChangePlayerIconDialog>(); }));
  Play(2);
  auto choose = [this](int place) {
    Click(DialogManager::FindDialog<ChangePlayerIconDialog>()->Items->Host()->Child(place));
  };
  // Places count from 0, so place 3 is icon 4. The tap on place 6, icon 7, must not replace that
  // choice, since the player lacks the card it needs.
  choose(3);
  choose(6);  // comes with a card of level 10
  DialogManager::FindDialog<ChangePlayerIconDialog>()->OnClickYesBtn();
  EXPECT_TRUE(PlayUntil([&] { return PlayerData::Get().PlayerIcon == 4; }));
  EXPECT_EQ(state.icon(), 4);
  // Choosing a face must leave the frame alone; further down, choosing a frame must leave the face
  // at 4.
  EXPECT_EQ(state.avatarframeid(), frame);
  Play(2);
  EXPECT_FALSE(DialogManager::FindDialog<ChangePlayerIconDialog>()->IsShowing());

  DialogManager::FindDialog<PlayerInfoDialog>()->OnClickIcon();
  Play(2);
  // The second tab holds the frames. Place 1 is frame 2, and the tap on place 3, which he has not
  // earned, must leave it chosen.
  Click(DialogManager::FindDialog<ChangePlayerIconDialog>()->Tabs->Host()->Child(1));
  Play(0.5);
  choose(1);
  choose(3);  // for those who have stayed dry
  Click(DialogManager::FindDialog<ChangePlayerIconDialog>()->Host()->Find("Board/Yes"));
  Play(3);
  EXPECT_EQ(state.avatarframeid(), 2);
  EXPECT_EQ(PlayerData::Get().Record<PlayerAvatarFrames>().AvatarFrameId, 2);
  EXPECT_EQ(state.icon(), 4);
  EXPECT_FALSE(DialogManager::FindDialog<ChangePlayerIconDialog>()->IsShowing());

  // Frame 5 and icon 7 are not his. They are asked for without the dialog, and the server must
  // keep 2 and 4.
  SetPlayerAvatarFrameRequest kings;
  kings.set_avatarframeid(5);
  SetPlayerAvatarFrameCommand.Send(kings);
  UpdateIconRequest strangers;
  strangers.set_iconid(7);
  UpdateIconCommand.Send(strangers);
  Play(2);
  EXPECT_EQ(state.avatarframeid(), 2) << "The server looks, too.";
  EXPECT_EQ(state.icon(), 4);

  // Two faces come with skins, of which he has one.
  constexpr int enamel = 32;
  BattleEndResponse gift;
  // Give books the skin on the server and writes it into the message; HandleRewardList then brings
  // it into the game, without a window in the way. Both sides have to know of it.
  PlayerOnServer->Give({SKIN, enamel, 1}, gift);
  RewardManager::HandleRewardList(gift.reward(), {.OpenWnd = false});
  for (int face : {21, 22}) {
    UpdateIconRequest wish;
    wish.set_iconid(face);
    UpdateIconCommand.Send(wish);
    Play(1);
    // Face 21 comes with the skin just given and is taken. Face 22 is refused, so the icon is
    // still 21 after the second request.
    EXPECT_EQ(state.icon(), 21);
  }
}

TEST_F(ProfileTest, ATapOnSomebodysPortraitShowsWhoHeIs) {
  auto* cell = FromTemplate(R"({"Panel": {}, "children": [{"template": "UI/PlayerIconCell"}]})")
                   ->GetInTree<PlayerIconCell>();
  constexpr int64_t scarecrow = 10001;
  cell->SetData(1, 1, scarecrow);
  // This first tap must not get in the way of the second: the dialog found below has to show
  // player 103.
  cell->OnClick();
  cell->SetData(1, 1, server::Player::UidOf(103));
  cell->OnClick();
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<OtherPlayerInfoDialog>(); }));
  auto* book = DialogManager::FindDialog<OtherPlayerInfoDialog>();
  EXPECT_EQ(book->PlayerName->Text(), "Fenja Lamp");
  EXPECT_EQ(book->Squad->ChildCount(), 6);
  book->OnTab(static_cast<int>(OtherPlayerPage::Battles));
  // Victories are the first line on the page about battles, hence child 0.
  const auto* victories = book->About->Host()->Child(0)->Get<FactLine>();
  EXPECT_EQ(victories->Rank->Text(), "6") << "by their number, among all players";
  book->OnDuel();
  EXPECT_TRUE(PlayUntil([] { return DialogManager::FindDialog<BattleReadyDialog>(); }));
}

}  // namespace
}  // namespace game
