/*
 * Plays the friends feature from end to end: the game runs against a server in the same process,
 * and Anna is a second player on that server without a game of her own. Her actions are given
 * straight to the server's handlers, and pushes carry the results to the player's game. The tests
 * then compare the dialog, the FriendManager and the server's own records. Game time passes in
 * Play and PlayUntil, so a check on something the server answers has to come after one of them.
 */
#include "chat.pb.h"
#include "engine/core/Clock.h"
#include "engine/core/DateTime.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/TextInput.h"
#include "features/chat/ChatCommands.h"
#include "features/chat/ChatList.h"
#include "features/friends/FriendCommands.h"
#include "features/friends/FriendManager.h"
#include "features/friends/FriendsMainDialog.h"
#include "friends.pb.h"
#include "init.pb.h"
#include "mail.pb.h"
#include "model/PlayerData.h"
#include "server/Answer.h"
#include "server/Friends.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"
#include "ui/RedPointSystem.h"
#include "ui/TabStrip.h"

namespace game {
namespace {

using testing::ElementsAre;

// The player, and Anna, who plays on another device.
class FriendsTest : public MainScreenTest {
 protected:
  FriendsTest() {
    Anna->Kept<Init>().set_name("Anna");
    Anna->Kept<Init>().set_icon(2);
  }

  static FriendManager& Friends() { return PlayerData::Get().Record<FriendManager>(); }
  static bool Holds(RedPointFunctionBranch branch) { return RedPointSystem::Holds(branch); }
  static std::vector<std::string> Names() {
    std::vector<std::string> names;
    for (const auto& one : Friends().FriendsList()) names.push_back(one->name());
    return names;
  }
  static std::vector<std::string> Said(int64_t uid) {
    std::vector<std::string> texts;
    for (const auto& line : Friends().Conversation(uid)) texts.push_back(line->Message->content());
    return texts;
  }

  // What Anna's game asks of the server.
  template <class Request>
  void AnnaSends(const Command<Request>& command, const Request& request) {
    // Finds the server's handler by the command's name and calls it with Anna as the sender,
    // without a connection. The last argument is null because a Command<Request> has no response
    // to fill.
    Server.AllPlayers().Attempt(
        [&] { server::AnswerBase::Find(command.Name)->Give(*Anna, &request, nullptr); });
    // What the handler has to tell the player waits until it is sent, and half a second of play
    // lets the game take it in.
    Server.SendPushes();
    Play(0.5);
  }
  template <class Request>
  static Request To(int64_t uid) {
    Request request;
    request.set_uid(uid);
    return request;
  }
  void AnnaWrites(const std::string& text) {
    ::SendChatMessageRequest request;
    request.set_chattype(PRIVATE_CHAT);
    request.set_targetuid(Me());
    request.set_content(text);
    AnnaSends(SendChatMessageCommand, request);
  }

  int64_t Me() const { return PlayerOnServer->Uid(); }
  void Befriend(server::Player& other) {
    server::Befriend(other, *PlayerOnServer);
    Server.SendPushes();
    Play(0.5);
  }
  engine::Ref<FriendsMainDialog> Open() {
    Click(engine::World::FindObject("Friends"));
    EXPECT_TRUE(PlayUntil([] { return DialogManager::FindDialog<FriendsMainDialog>(); }));
    Play(1);
    return DialogManager::FindDialog<FriendsMainDialog>();
  }
  void Write(FriendsMainDialog& dialog, const std::string& text) {
    dialog.Input->SetValue(text);
    dialog.OnSend();
  }

  // Set before the constructor's body runs, which already writes to her record; Server belongs to
  // the base class and exists by then.
  server::Player* const Anna = &Server.AllPlayers().Add("Anna's phone");
};

TEST_F(FriendsTest, TwoBecomeFriendsWriteAndPart) {
  AnnaSends(FriendsApplyCommand, To<FriendsApplyRequest>(Me()));
  // She asks twice; the player must still see a single application, which is counted below.
  AnnaSends(FriendsApplyCommand, To<FriendsApplyRequest>(Me()));
  EXPECT_TRUE(Holds(RedPointFunctionBranch::IsHasNewApplyFriend));
  engine::Ref<FriendsMainDialog> dialog = Open();
  Click(engine::World::FindObject("FindFriends"));
  Play(0.5);
  EXPECT_FALSE(Holds(RedPointFunctionBranch::IsHasNewApplyFriend));
  ASSERT_EQ(
      std::ranges::count_if(Friends().ApplyRecordList(), [&](auto& one) { return one->name() == "Anna"; }),
      1);
  for (auto* row : dialog->Applications->Host()->Children())
    if (row->Find("Player/NameLabel")->Get<engine::ui::Label>()->Text() == "Anna") Click(row->Find("Accept"));
  EXPECT_TRUE(PlayUntil([&] { return Friends().FindFriend(Anna->Uid()) != nullptr; }));
  EXPECT_TRUE(server::AreFriends(*Anna, *PlayerOnServer));

  // While he looks elsewhere, her words wait for him.
  AnnaWrites("[FF0000]Hello[-]");
  // The dialog is still on the page for finding friends, so the message isn't marked as read until
  // her conversation is opened.
  EXPECT_TRUE(Holds(RedPointFunctionBranch::IsHasNewChatMessage));
  dialog->OnFriendCellClick(Anna->Uid());
  Play(0.5);
  EXPECT_FALSE(Holds(RedPointFunctionBranch::IsHasNewChatMessage));
  Write(*dialog, "Hello, Anna");
  Play(0.5);
  EXPECT_EQ(dialog->Input->Value(), "");
  EXPECT_THAT(Said(Anna->Uid()), ElementsAre("[FF0000]Hello[-]", "Hello, Anna"));

  // She leaves while he writes.
  Server.Misbehave = {.Delay = 1, .Only = "chat.sendMessage"};
  AnnaSends(FriendsDeleteCommand, To<FriendsDeleteRequest>(Me()));
  // Her deletion has reached the server before this, so his message is not taken and not recorded:
  // the conversation keeps its two lines.
  Write(*dialog, "Are you there?");
  EXPECT_TRUE(PlayUntil(&HasSettled));
  EXPECT_FALSE(Friends().FindFriend(Anna->Uid()));
  EXPECT_EQ(Said(Anna->Uid()).size(), 2u);
  // When they make it up, all is still there.
  Befriend(*Anna);
  EXPECT_EQ(Said(Anna->Uid()).size(), 2u);
}

TEST_F(FriendsTest, WhoIsFoundByHisNumberIsAskedOnceAndMayGoAgain) {
  engine::Ref<FriendsMainDialog> dialog = Open();
  Click(engine::World::FindObject("FindFriends"));
  Play(1);
  Click(dialog->Search->Host());
  Type(std::to_string(Anna->Aid()));
  Click(engine::World::FindObject("SearchButton"));
  Play(3);
  // Counts the active rows alone, as the grid may keep unused ones; the player found has replaced
  // the suggestions.
  EXPECT_EQ(
      std::ranges::count_if(dialog->Recommended->Host()->Children(), &engine::SceneObject::IsActiveSelf), 1);
  engine::SceneObject* row = dialog->Recommended->Host()->Child(0);
  EXPECT_EQ(row->Find("Player/NameLabel")->Get<engine::ui::Label>()->Text(), "Anna");
  Click(row->Find("Add"));
  Play(3);
  EXPECT_FALSE(row->Find("Add")->IsActiveSelf());
  const auto& asking = Anna->Kept<FriendInfoResponse>().record();
  ASSERT_EQ(asking.size(), 1);
  EXPECT_EQ(asking.at(0).uid(), Me());

  Befriend(*Anna);
  Befriend(*Server.AllPlayers().Find(112));
  dialog->OnFriendCellClick(Anna->Uid());
  Play(2);
  Click(engine::World::FindObject("Remove"));
  ASSERT_TRUE(PlayUntil([&] { return !Friends().FindFriend(Anna->Uid()); }));
  // Wim has moved up into Anna's place, so a second tap that counted would delete him too.
  // TellGone has it ignored, and after three seconds the same button works again.
  Click(engine::World::FindObject("Remove"));  // impatiently
  Play(3);
  EXPECT_FALSE(server::AreFriends(*Anna, *PlayerOnServer));
  EXPECT_THAT(Names(), ElementsAre("Wim Oarlock"));
  Click(engine::World::FindObject("Remove"));
  Play(3);
  EXPECT_THAT(Names(), testing::IsEmpty());
  EXPECT_TRUE(dialog->Nobody->IsActive());
}

TEST_F(FriendsTest, WhoIsRefusedMayAskAgain) {
  engine::Ref<FriendsMainDialog> dialog = Open();
  Click(engine::World::FindObject("FindFriends"));
  auto countAnna = [&] {
    return std::ranges::count(Friends().ApplyRecordList(), Anna->Uid(), [](auto& one) { return one->uid(); });
  };
  AnnaSends(FriendsApplyCommand, To<FriendsApplyRequest>(Me()));
  ASSERT_EQ(countAnna(), 1);
  const int64_t next = server::Player::UidOf(111);
  // Put straight into the server's record, with no push sent, so the game has to fetch the list to
  // learn of him.
  PlayerOnServer->Kept<FriendInfoResponse>().add_record()->set_uid(next);
  GetAllFriendInfoCommand.Fetch();
  Play(2);
  for (auto* row : dialog->Applications->Host()->Children()) {
    if (row->Find("Player/NameLabel")->Get<engine::ui::Label>()->Text() != "Anna") continue;
    // Taken before the first click, because the second must hit the same spot after the rows have
    // moved up.
    const engine::Vector2 place = OnScreen(row->Find("Refuse"));
    Click(place);
    ASSERT_TRUE(PlayUntil([&] { return countAnna() == 0; }));
    Click(place);  // impatiently, where the next one is now
  }
  Play(3);
  EXPECT_EQ(countAnna(), 0);
  EXPECT_EQ(Friends().ApplyRecordList().back()->uid(), next);
  EXPECT_FALSE(server::AreFriends(*Anna, *PlayerOnServer));
  AnnaSends(FriendsApplyCommand, To<FriendsApplyRequest>(Me()));
  EXPECT_EQ(countAnna(), 1);
}

TEST_F(FriendsTest, ALostConnectionLosesAndDoublesNothing) {
  Befriend(*Anna);
  engine::Ref<FriendsMainDialog> dialog = Open();
  dialog->OnFriendCellClick(Anna->Uid());
  Write(*dialog, "One");
  Play(1);
  Server.Misbehave = {.Cut = 1, .Only = "chat.sendMessage"};
  Write(*dialog, "Two");
  EXPECT_TRUE(PlayUntil([] { return !IsConnected(); }));
  Server.Misbehave = {};
  // Said while he is cut off, so he learns of it from the login's messages. "Two" may come both by
  // the login and by its late answer, and must stand there once.
  AnnaWrites("Three");
  EXPECT_TRUE(PlayUntil([&] { return HasSettled() && Said(Anna->Uid()).size() >= 3; }));
  Play(2);
  EXPECT_THAT(Said(Anna->Uid()), ElementsAre("One", "Two", "Three"));
  // The same text again within five minutes: it must count as a new message, which fails if the
  // earlier "Two" is still waiting in m_Unanswered.
  Write(*dialog, "Two");
  Play(1);
  EXPECT_THAT(Said(Anna->Uid()), ElementsAre("One", "Two", "Three", "Two"));
}

TEST_F(FriendsTest, PinnedOnesComeFirstThenWhoSpoke) {
  for (int64_t aid : {112, 111, 107}) Befriend(*Server.AllPlayers().Find(aid));
  Befriend(*Anna);
  EXPECT_THAT(Names(), ElementsAre("Wim Oarlock", "Greta Puddle", "Sally Underbridge", "Anna"));
  Friends().Pin(server::Player::UidOf(111), true);
  EXPECT_THAT(Names(), ElementsAre("Greta Puddle", "Wim Oarlock", "Sally Underbridge", "Anna"));
  AnnaWrites("Me!");
  GetAllFriendInfoCommand.Fetch();  // as whenever the window opens
  Play(1);
  // Anna has spoken and stands right behind the pinned Greta, and the list fetched anew has not
  // undone it.
  EXPECT_THAT(Names(), ElementsAre("Greta Puddle", "Anna", "Wim Oarlock", "Sally Underbridge"));
  // Stable partitions leave Greta in front when the pin is gone, until somebody else speaks.
  Friends().Pin(server::Player::UidOf(111), false);
  EXPECT_THAT(Names(), ElementsAre("Greta Puddle", "Anna", "Wim Oarlock", "Sally Underbridge"));
}

TEST_F(FriendsTest, WhatHeBeganToWriteToOneIsNotSentToAnother) {
  Befriend(*Anna);
  Befriend(*Server.AllPlayers().Find(112));
  engine::Ref<FriendsMainDialog> dialog = Open();
  dialog->OnFriendCellClick(Anna->Uid());
  dialog->Input->SetValue("A secret");
  dialog->Tabs->Choose(static_cast<int>(FriendBtnType::GuildChat));
  Play(0.1);
  EXPECT_EQ(dialog->Input->Value(), "");
  // Redraws at once, so no play time is needed before the check.
  dialog->OnFriendCellClick(Anna->Uid());
  EXPECT_EQ(dialog->Input->Value(), "A secret");
}

TEST_F(FriendsTest, WhatHeHasSentDoesNotWaitInTheBox) {
  Befriend(*Anna);
  Befriend(*Server.AllPlayers().Find(112));
  engine::Ref<FriendsMainDialog> dialog = Open();
  dialog->OnFriendCellClick(Anna->Uid());
  // One click serves for both texts, as the box takes the focus again after each submit.
  Click(dialog->Input->Host());
  for (const char* text : {"Hello", "It rains"}) {
    Type(text);  // he may go on writing after each
    PressKey(engine::Key::Return);
    Play(0.5);
  }
  EXPECT_THAT(Said(Anna->Uid()), ElementsAre("Hello", "It rains"));

  constexpr int noFriend = 185;
  // Once the message is taken and once it is refused. The delay lets him turn to Wim before the
  // answer, so a refused text has to go into Anna's draft and not into the box; if it was taken,
  // her box must be empty.
  for (bool isRefused : {false, true}) {
    Server.Misbehave = {
        .Delay = 1, .Refuse = isRefused ? 1. : 0, .Only = "chat.sendMessage", .Code = noFriend};
    Write(*dialog, "Are you there?");
    dialog->OnFriendCellClick(server::Player::UidOf(112));
    EXPECT_TRUE(PlayUntil(&HasSettled));
    dialog->OnFriendCellClick(Anna->Uid());
    EXPECT_EQ(dialog->Input->Value(), isRefused ? "Are you there?" : "");
  }
}

TEST_F(FriendsTest, WimKeepsALonePlayerCompany) {
  MayDiffer.insert({"Good Morning"});
  // Clock times count in nanoseconds: a millisecond is 1,000,000 and a day 86,400,000 times that,
  // which needs 64 bits.
  constexpr int64_t millisecond = 1'000'000, day = 86'400'000 * millisecond;
  const int64_t wim = server::Player::UidOf(112);
  // At half past twelve, by the clock of the machine, he is awake.
  const engine::DateTime noon = engine::DateTime::Now().Date().AddDays(1).AddHours(12.5);
  // The day after today at 12:30 local time, so the clock moves forward; at 15:00 that is about
  // 21.5 hours ahead.
  engine::Clock::SetWallTimeForTest(noon.ToUtc().UnixMilliseconds() * millisecond);
  PlayerOnServer->Kept<Init>().mutable_story(0)->set_iswin(true);
  ASSERT_TRUE(PlayUntil([] { return !Friends().ApplyRecordList().empty(); }));
  EXPECT_EQ(Friends().ApplyRecordList().front()->uid(), wim);

  FriendsAcceptCommand.Send(To<FriendsAcceptRequest>(wim));
  EXPECT_TRUE(PlayUntil([&] { return Said(wim).size() == 1; }));
  auto write = [&](const std::string& text) {
    ::SendChatMessageRequest request;
    request.set_chattype(PRIVATE_CHAT);
    request.set_targetuid(wim);
    request.set_content(text);
    SendChatMessageCommand.Send(request);
    // Counted while the message is still under way, so it isn't among them; the two lines to come
    // are the player's own and Wim's reply, which is the last.
    const size_t before = Said(wim).size();
    EXPECT_TRUE(PlayUntil([&] { return Said(wim).size() == before + 2; }));
    return Said(wim).back();
  };
  auto line = [&](const char* moment) {
    return PlayerOnServer->Everybody.FindByUid(wim)->Person->Line(moment, 1);
  };
  EXPECT_EQ(write("Good morning"), line("Hello"));
  EXPECT_EQ(write("What is the pot for?"), line("Ask"));
  // Two texts bring two different replies; which of the calls runs first is not fixed and doesn't
  // matter.
  EXPECT_NE(write("Aha"), write("Well"));

  // After a few days he sends something.
  engine::Clock::SetWallTimeForTest(engine::Clock::WallTime() + 4 * day);
  EXPECT_TRUE(PlayUntil([&] {
    const auto& mails = PlayerOnServer->Kept<GetAllMailResponse>().mail();
    return std::ranges::count(mails, "Wim Oarlock", &::PlayerMail::sendname) == 1;
  }));
}

}  // namespace
}  // namespace game
