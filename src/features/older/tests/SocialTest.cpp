/*
 * Tests the social dialogs together with the records behind them: mailbox, friends and history.
 * The tests of dialogs fill the player's own records first and open the dialog afterwards, then
 * click and play on until the records or widgets have changed. The tests of records work on local
 * managers instead. They make a second one afterwards, which shows what was really stored and not
 * just kept in memory.
 */
#include "data/GameConfig.h"
#include "engine/io/Preferences.h"
#include "engine/ui/Layout.h"
#include "features/older/chests/RewardChestOpenDialog.h"
#include "features/older/chests/RewardRevealDialog.h"
#include "features/older/social/FriendsManager.h"
#include "features/older/social/InviteFriendsDialog.h"
#include "features/older/social/MailPlainTextDialog.h"
#include "features/older/social/MailboxManager.h"
#include "features/older/social/PlayerProfileDialog.h"
#include "features/older/social/SocialHistoryTracking.h"
#include "features/older/social/SocialPointsWidget.h"
#include "model/PlayerData.h"
#include "model/UnitInventory.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"
#include "ui/TabStrip.h"

namespace game {
namespace {

class SocialTest : public MainScreenTest {
 protected:
  // Runs before the body of a test, so its dialogs open with humans as the one enabled race.
  SocialTest() { GameConfig::Change().Races.EnabledRaces = {"human"}; }
};

TEST_F(SocialTest, GiftsOfAFriendAreClaimedInHisRow) {
  // A reference to the live record, so the sizes checked below show what the dialog has done to
  // it.
  auto& mailbox = PlayerData::Get().Record<MailboxManager>();
  // Sender 7 becomes a friend below and sender 8 doesn't. Of the five messages the invitation goes
  // first, then one gift, then the other gift with the button for collecting, which leaves the
  // note and the stranger's gift.
  mailbox.Messages = {{.Id = "note", .Title = "A note"},
                      {.Id = "gift1", .SenderId = "7", .MessageType = MailType::FriendGift},
                      {.Id = "gift2", .SenderId = "7", .MessageType = MailType::FriendGift},
                      {.Id = "invited", .SenderId = "7", .MessageType = MailType::FriendInvite},
                      {.Id = "stranger", .SenderId = "8", .MessageType = MailType::FriendGift}};
  PlayerData::Get().Record<FriendsManager>().CachedFriends = {
      {.Name = "Marta", .ServerId = "7", .LastKnownScore = 5}};
  auto dialog = DialogManager::PopDialog<PlayerProfileDialog>();
  Play(1);
  EXPECT_EQ(dialog->Tabs->Chosen(), static_cast<int>(ProfilePage::Mail)) << "there is a new note";
  dialog->Tabs->Choose(static_cast<int>(ProfilePage::Social));
  Play(1);
  EXPECT_EQ(dialog->Friends->Host()->ChildCount(), 2) << "she, and the player";
  // The row is looked up anew in each call, so it may have been rebuilt since the last one. A
  // failed ASSERT_TRUE leaves just this lambda, and the test itself goes on.
  auto take = [&](const char* button) {
    Click(dialog->Friends->Host()->Child(0)->Find(button));
    Play(1);
    auto* shown = DialogManager::FindDialog<RewardRevealDialog>();
    ASSERT_TRUE(shown) << button;
    // The reveal has to be gone before the next click, or the next search could find the old one
    // and pass.
    shown->DestroyDialog();
    Play(1);
  };
  take("ClaimInviteReward");
  EXPECT_EQ(mailbox.Messages.size(), 4u);
  take("ClaimGift");
  EXPECT_EQ(mailbox.Messages.size(), 3u) << "one at a time";
  EXPECT_FALSE(PlayerData::Get().Record<UnitInventory>().Inventory().IsEmpty());
  dialog->BTN_CollectAllGift();
  Play(1);
  EXPECT_EQ(mailbox.Messages.size(), 2u) << "nobody knows the stranger";
  EXPECT_FALSE(dialog->CollectAll->IsActive());

  dialog->Tabs->Choose(static_cast<int>(ProfilePage::Mail));
  Play(1);
  // The stranger's gift is still in the mailbox but gets no row here, so the single row is the
  // note.
  ASSERT_EQ(dialog->Messages->Host()->ChildCount(), 1);
  Click(dialog->Messages->Host()->Child(0));
  Play(1);
  EXPECT_EQ(mailbox.GetMessage("note")->Status, MailStatus::Read);
  DialogManager::FindDialog<MailPlainTextDialog>()->DeleteMessage();
  EXPECT_FALSE(mailbox.GetMessage("note"));
}

TEST_F(SocialTest, PointsBringAChest) {
  auto dialog = DialogManager::PopDialog<PlayerProfileDialog>();
  dialog->Tabs->Choose(static_cast<int>(ProfilePage::Social));
  dialog->Points->Show(30, 50);
  Play(1);
  // The button stays inactive while the points are being counted. Playing on for 2 more lets the
  // count end before the click.
  EXPECT_FALSE(dialog->Points->Claim->IsActive()) << "they are counted";
  Play(2);
  Click(dialog->Points->Claim);
  Play(1);
  EXPECT_TRUE(DialogManager::FindDialog<RewardChestOpenDialog>());
}

TEST_F(SocialTest, GiftsOutOfSightAreCounted) {
  auto& friends = PlayerData::Get().Record<FriendsManager>().CachedFriends;
  // Scores fall from 8 to 1 as the ids rise from 0 to 7, so the sender of the gift, 7, has the
  // lowest score of these friends and a row beneath those in view.
  for (int i = 0; i < 8; ++i)
    friends.push_back({.Name = "Friend", .ServerId = std::to_string(i), .LastKnownScore = 8 - i});
  PlayerData::Get().Record<MailboxManager>().Messages = {
      {.Id = "gift", .SenderId = "7", .MessageType = MailType::FriendGift}};
  auto dialog = DialogManager::PopDialog<PlayerProfileDialog>();
  dialog->Tabs->Choose(static_cast<int>(ProfilePage::Social));
  Play(1);
  engine::SceneObject* page = dialog->Pages->Find("Social");
  EXPECT_FALSE(page->Find("Above/Root")->IsActive());
  ASSERT_TRUE(page->Find("Below/Root")->IsActive());
  // The sign below is a button too: it scrolls to the gift, after which nothing is left to point
  // at.
  Click(page->Find("Below/Root"));
  Play(2);
  EXPECT_FALSE(page->Find("Below/Root")->IsActive()) << "he has gone there";
}

TEST_F(SocialTest, AReminderShowsWhereFriendsAreInvited) {
  // A new note made the profile open on its mail page in the test of gifts. One waits here too,
  // while the hand is expected at the invite button.
  PlayerData::Get().Record<MailboxManager>().Messages = {{.Id = "note"}};
  DialogManager::PopDialog<InviteFriendsDialog>()->OnInvite();
  Play(1);
  auto* profile = DialogManager::FindDialog<PlayerProfileDialog>();
  ASSERT_TRUE(profile);
  EXPECT_TRUE(profile->InviteFriends->Find("Hand")->IsActive());
  EXPECT_FALSE(profile->SendToAll->Find("Hand")->IsActive());
  Click(profile->InviteFriends);
  EXPECT_FALSE(profile->InviteFriends->Find("Hand")->IsActive());
}

TEST_F(SocialTest, WhatIsKnownOfFriendsOutlastsTheirNetworksNews) {
  using enum SocialNetworkType;
  FriendsManager manager;
  // Two of them share the id 2 on different networks. News from Facebook must drop one and leave
  // the other alone.
  manager.CachedFriends = {{.SNSType = Facebook, .SNSId = "1", .Name = "Old", .LastKnownScore = 9},
                           {.SNSType = Facebook, .SNSId = "2", .Name = "Gone"},
                           {.SNSType = GooglePlay, .SNSId = "2", .Name = "Elsewhere"}};
  // This list is the whole of what Facebook knows now: 1 has a new name, 2 is gone and 3 is new.
  // It comes in another order than the cache, which keeps its own and puts newcomers last.
  manager.UpdateCachedFriends({{.SNSType = Facebook, .SNSId = "3", .Name = "New"},
                               {.SNSType = Facebook, .SNSId = "1", .Name = "Renamed"}},
                              Facebook);
  std::string names;
  // A fresh manager reads what the update stored. The loop's reference to its member keeps this
  // temporary alive until the loop ends.
  for (const SocialNetworkFriend& known : FriendsManager().CachedFriends) names += known.Name + " ";
  EXPECT_EQ(names, "Renamed Elsewhere New ");
  // The network sent no score with the new name, so the 9 must come from the old entry.
  EXPECT_EQ(FriendsManager().CachedFriends[0].LastKnownScore, 9);
}

TEST_F(SocialTest, WhoGotSomethingLastComesFirst) {
  using enum SocialHistoryTrackedInfoKey;
  SocialHistoryTracking history;
  // A member is known by id and network together, so the two called "1" are counted apart. The
  // third call makes the Facebook one the latest again, with 2 gifts, and so moves it ahead of the
  // other.
  history.GetTrackedMember("1", SocialNetworkType::Facebook).IncrementTrackedInfo(GiftSent);
  history.GetTrackedMember("1", SocialNetworkType::GooglePlay).IncrementTrackedInfo(InviteSent);
  history.GetTrackedMember("1", SocialNetworkType::Facebook).IncrementTrackedInfo(GiftSent);
  history.SaveToPrefs();
  SocialHistoryTracking next;
  EXPECT_EQ(next.GetTrackedMember("1", SocialNetworkType::Facebook).GetTrackedInfo(GiftSent), 2);
  EXPECT_EQ(next.GetTrackedMember("1", SocialNetworkType::GooglePlay).GetTrackedInfo(GiftSent), 0);
  const std::string saved = engine::Preferences::Text("_SocialHistory_");
  EXPECT_LT(saved.find("Facebook"), saved.find("GooglePlay"));
}

TEST_F(SocialTest, WithoutANetworkLettersStayOnTheDevice) {
  // Switched off before the mailbox is made, so that it works without a network from the start.
  GameConfig::Change().NetworkEnabled = false;
  MailboxManager mailbox;
  mailbox.Messages = {{.Id = "a"}, {.Id = "b", .Title = "B", .MessageType = MailType::BattleReport}};
  // Nothing is saved by hand here: consuming and marking must each store their change themselves
  // for the next mailbox to see it.
  mailbox.ConsumeMessage("a");
  mailbox.MarkRead("b");
  const MailboxManager next;
  ASSERT_EQ(next.Messages.size(), 1u);
  EXPECT_EQ(next.Messages[0].Title, "B");
  EXPECT_EQ(next.Messages[0].Status, MailStatus::Read);
  EXPECT_EQ(next.Messages[0].MessageType, MailType::BattleReport);
}

}  // namespace
}  // namespace game
