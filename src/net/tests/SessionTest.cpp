/*
 * Plays the client's session against a server whose state the same program can read and change,
 * and compares what both sides end up with. Two test commands append to the player's name on
 * either side, so that a step done twice or left out shows in it; a third fails on purpose. The
 * fixture gathers in Events what senders are told and in Entries how often the game was entered.
 * Tests spoil the line through Server.Misbehave, Server.Line or Server.Disconnect, and then let
 * time pass until the expected text is there.
 */
#include "engine/scene/Battle.h"
#include "engine/text/Language.h"
#include "features/profile/PlayerCommands.h"
#include "foundation/EventManager.h"
#include "foundation/Events.h"
#include "foundation/LoggerHelper.h"
#include "foundation/TimeManager.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "net/CommandManager.h"
#include "net/PingpangManager.h"
#include "net/SessionConnectorInfo.h"
#include "net/SessionManager.h"
#include "platform/PlatformManager.h"
#include "player.pb.h"
#include "push.pb.h"
#include "reward.pb.h"
#include "server/Answer.h"
#include "settings/SettingUtil.h"
#include "startup/AccountManager.h"
#include "testing/ServerTest.h"
#include "ui/DialogManager.h"
#include "ui/LoadingManager.h"
#include "ui/MessageDialog.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"

namespace game {

using engine::Nobody;

namespace {

// Belongs to the term Error/108 in ARefusalShowsATip: the tip finds its text by this number.
constexpr int SoldOut = 108;

// Adds to the player's name, so that a command which is done twice shows. As all replies do, this one tells
// the new value.
const Command<ModifyNameRequest, PlayerInfoResponse> AppendCommand(
    "test.append", [](const PlayerInfoResponse& reply) { PlayerData::Get().SetNickname(reply.name()); });
const server::Answer append(AppendCommand, [](server::Player& player, const ModifyNameRequest& request,
                                              PlayerInfoResponse& reply) {
  // An empty text is how a test asks for a refusal. Nothing has been changed at this point.
  if (request.playername().empty()) throw server::Refusal(SoldOut);
  std::string& name = *player.Kept<Init>().mutable_name();
  // Appends to the kept name itself through the reference, and replies with the result: "Newcomer"
  // and "!" give "Newcomer!".
  reply.set_name(name += request.playername());
});

// A rename whose reply tells no new name: here it is counted.
const Command<ModifyNameRequest> CountCommand("test.count", [](const ModifyNameRequest& request,
                                                               const auto&) {
  // Builds on the name that the game has at this moment. If a login has already told the new name,
  // applying this as well would add the text twice.
  PlayerData::Get().SetNickname(PlayerData::Get().Nickname() + request.playername());
});
const server::Answer count(CountCommand, [](server::Player& player, const ModifyNameRequest& request, auto&) {
  player.Kept<Init>().mutable_name()->append(request.playername());
});

// A command whose reply can't be applied.
const Command<ModifyNameRequest> FaultyCommand("test.faulty", [](const ModifyNameRequest&, const Nothing&) {
  throw engine::InvalidOperation("in the steps");
});

class SessionTest : public ServerTest {
 protected:
  // Store keeps a plain pointer to the fixture and reads FailureAddress at each call, so a test
  // may still set it later.
  SessionTest() { PlatformManager::SetCurPlatform(engine::Make<Store>(this)); }

  // Sends a text to append and notes how that ends: the bare text for a reply, " refused" or "
  // given up" otherwise. The command is returned so that a test can replace a callback or read its
  // SeqId.
  engine::Pin<CommandBase> Append(const std::string& text) {
    ModifyNameRequest request;
    request.set_playername(text);
    auto command =
        AppendCommand.Send(request, {Nobody, [this, text](const PlayerInfoResponse&) { Events += text; }});
    // Setting these after Send is early enough, as a reply is applied in a later update of the
    // session.
    command->FailCallBack = {Nobody, [this](const Error*) { Events += " refused"; }};
    command->GiveUpCallBack = {Nobody, [this] { Events += " given up"; }};
    return command;
  }
  void ExpectNames(const std::string& here, const std::string& onServer) {
    EXPECT_EQ(PlayerData::Get().Nickname(), here);
    EXPECT_EQ(PlayerOnServer->Kept<Init>().name(), onServer);
  }
  // Both sides have done the same.
  void ExpectNames(const std::string& name) { ExpectNames(name, name); }
  void Start() {
    SessionManager::Instance()->StartService(
        {Nobody, [this](bool isLoggedIn) { Events += isLoggedIn ? " joined" : " failed"; }});
  }
  // Compares with the whole of Events, so what was noted since the last clearing has to be
  // repeated in the argument. It stops at the first match: an entry that comes too often later
  // shows in the next check.
  bool Hears(const std::string& events, double atMost = 60) {
    PlayUntil([&] { return Events == events; }, atMost);
    EXPECT_EQ(Events, events);
    return Events == events;
  }
  // Counts the jobs that keep the player waiting for a command. The loading screen of a login has
  // another type and is left out.
  static int Spinners() {
    auto isSpinner = [](const auto& job) { return job.Type == LoadingType::MSG; };
    return static_cast<int>(std::ranges::count_if(LoadingManager::Instance()->GetLoading(), isSpinner));
  }

  // The game has been entered so many times, the first one told as such.
  bool HasEntered(int times) {
    // For 3 this becomes "first again again ". Entries is not cleared in between, so the count
    // runs from the beginning of the test.
    std::string entries = "first ";
    while (--times > 0) entries += "again ";
    return PlayUntil([&] { return Entries == entries; });
  }

  std::string Events, Entries;
  std::string FailureAddress;  // is asked for after a failed round of dials

 private:
  struct Store : PlatformBase {
    explicit Store(SessionTest* test) : Test(test) {}
    std::string PlatformName() const override { return "Test"; }
    std::string LoginDotUrl() const override { return Test->FailureAddress; }
    void EnterGame(bool isFirst) override { Test->Entries += isFirst ? "first " : "again "; }
    SessionTest* Test;
  };
};

TEST_F(SessionTest, EntersTheGameAndPlays) {
  SignIn();
  Start();
  // The clock is changed after the server has heard of the login and before the game is entered,
  // so the right time can only come from the server.
  ASSERT_TRUE(PlayUntil([&] { return Server.Logins == 1; }));
  // The device's clock is an hour slow.
  int64_t serverTime = engine::Clock::WallTime() / 1'000'000;
  // Wall time is in nanoseconds: divided by 1,000,000 it gives the milliseconds above, and
  // 3,600,000,000,000 of them are the hour.
  engine::Clock::SetWallTimeForTest(engine::Clock::WallTime() - 3'600'000'000'000);
  ASSERT_TRUE(HasEntered(1));
  EXPECT_NEAR(TimeUtils::GetServerTimeMS(), serverTime, 1000);
  EXPECT_EQ(PlayerData::Get().Uuid, PlayerOnServer->Kept<Init>().uid());
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Gold), 5000);

  Events.clear();
  Append("!")->SuccessCallBack = {Nobody, [this] { Events += " done"; }};
  EXPECT_EQ(Spinners(), 1);
  // The receiver of the reply is called before SuccessCallBack, hence this order.
  ASSERT_TRUE(Hears("! done"));
  EXPECT_EQ(Spinners(), 0);
  ExpectNames("Newcomer!");

  // The model changes whether anybody listens or not.
  ModifyNameRequest request;
  request.set_playername("Ada");
  ModifyNameCommand.Send(request);
  ASSERT_TRUE(PlayUntil([] { return PlayerData::Get().Nickname() == "Ada"; }));

  // The currencies as the server has them now.
  PlayerOnServer->Kept<Init>().mutable_resource(0)->set_count(7);
  // Assigns instead of appending, so Events starts afresh from "synced".
  UpdatePlayerResCommand.Send({Nobody, [this](const GetPlayerResInfoResponse&) { Events = "synced"; }});
  // This command is sent in the background and does not hold the player up.
  EXPECT_EQ(Spinners(), 0);
  ASSERT_TRUE(Hears("synced"));
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Gold), 7);

  // Time that stands still stops no reply.
  TimeManager::RequestTimeScale(Managers, 0);
  // The session measures its 30 ms by the real clock, and so goes on reading replies at a time
  // scale of 0.
  Frames(2);
  Append("?");
  EXPECT_TRUE(Hears("synced?"));
}

TEST_F(SessionTest, ARefusalShowsATip) {
  Login();
  engine::Language::AddTerms("English", R"({"Error/108": "Sold out"})");
  // The empty text makes the server refuse with SoldOut.
  Append("");
  ASSERT_TRUE(Hears(" refused"));
  ASSERT_TRUE(engine::World::Find<TipDialog>());
  EXPECT_EQ(engine::World::Find<TipDialog>()->Text(), "Sold out");
  Play(1.7);
  EXPECT_FALSE(engine::World::Find<TipDialog>());

  // Here the server refuses by itself, with a code that is logged as an error. The sender hears of
  // a refusal as before.
  Server.Misbehave.Refuse = 1;
  ExpectError("Server Unexpected Error 5002");
  Append("!");
  ASSERT_TRUE(Hears(" refused refused"));
  ExpectNames("Newcomer");
}

TEST_F(SessionTest, ALostConnectionLosesNothing) {
  SignIn();
  Start();
  ASSERT_TRUE(HasEntered(1));
  EXPECT_EQ(Events, " joined");

  // The server has done these, but the answers are lost on the way.
  Server.Misbehave.Drop = 1;
  Append("a");
  Append("b");
  // With the answers dropped, the server's own state is the one sign that both commands have
  // arrived.
  ASSERT_TRUE(PlayUntil([&] { return PlayerOnServer->Kept<Init>().name() == "Newcomerab"; }));
  // Lifted before the connection is cut, so that the answers get through when the commands are
  // sent again.
  Server.Misbehave.Drop = 0;
  Server.Disconnect();
  // The client has to notice the loss first; "c" is then sent without a connection and has to wait
  // for the next one.
  ASSERT_TRUE(PlayUntil([] { return !IsConnected(); }));
  Append("c");
  EXPECT_EQ(Spinners(), 3);  // the player must not ask again before he has heard
  // The server meets "a" and "b" a second time and answers without appending again, or the name
  // below would be longer.
  ASSERT_TRUE(Hears(" joinedabc"));
  EXPECT_EQ(Spinners(), 0);
  ASSERT_TRUE(HasEntered(2));
  ExpectNames("Newcomerabc");

  // A frame that breaks off, and answers that come twice.
  Events.clear();
  Server.Misbehave.Cut = 1;
  Append("d");
  ASSERT_TRUE(PlayUntil([] { return !IsConnected(); }));
  // Assigning a whole new value also ends the Cut from above.
  Server.Misbehave = {.Repeat = 1};
  ASSERT_TRUE(Hears("d"));
  ExpectNames("Newcomerabcd");

  // An answer that comes to the next connection before the command is sent again.
  Server.Misbehave = {.Drop = 1};
  auto command = Append("e");
  // The server keeps its answers by SeqId, so the dropped one can be fetched from it below.
  ASSERT_TRUE(PlayUntil([&] { return PlayerOnServer->FindAnswer(command->SeqId()); }));
  Server.Misbehave = {};
  Server.Disconnect();
  ASSERT_TRUE(PlayUntil([] { return !IsConnected(); }));
  // Hands the kept answer over directly while there is no connection and the command still waits
  // to be sent again.
  CommandManager::Instance()->HandleResponse("test.append", *PlayerOnServer->FindAnswer(command->SeqId()));
  ASSERT_TRUE(PlayUntil([] { return IsConnected(); }));
  // Repeats can be 5 seconds apart, so 6 leave room for one more. A second "e" in Events would
  // give it away.
  Play(6);
  EXPECT_EQ(Events, "de");
}

// Though the login in between has told of it already.
TEST_F(SessionTest, WhatIsSentAgainCountsOnce) {
  Login();
  // Only limits the loss to this command; the login still gets its answers.
  Server.Misbehave = {.Drop = 1, .Only = "test.count"};
  ModifyNameRequest request;
  request.set_playername("a");
  CountCommand.Send(request);
  ASSERT_TRUE(PlayUntil([&] { return PlayerOnServer->Kept<Init>().name() == "Newcomera"; }));
  Server.Misbehave = {};
  Server.Disconnect();
  // A state in doubt leads to another login once the connection has stood for 60 seconds, and 70
  // cover that.
  Play(70);  // another login tells what is true
  ExpectNames("Newcomera");
}

// Its answer would bring back what was.
TEST_F(SessionTest, ALaterCommandWaitsForTheOneThatIsSentAgain) {
  Login();
  Server.Misbehave = {.Drop = 1, .Only = "test.append"};
  Append("a");
  // The first pass cuts the connection after "a" was done, the second after it was repeated once.
  // The next repeat then comes some 5 seconds later, which leaves a gap for others to slip into.
  for (int repeats : {0, 1}) {
    ASSERT_TRUE(PlayUntil(
        [&] { return PlayerOnServer->Kept<Init>().name() == "Newcomera" && Server.Repeats == repeats; }));
    Server.Disconnect();
    ASSERT_TRUE(PlayUntil([] { return !IsConnected(); }));
  }
  Server.Misbehave = {};
  // "b" is sent without a connection, "c" on a new one where "a" is still to be repeated. If
  // either overtook it, the kept reply to "a" would set the name back to "Newcomera".
  Append("b");
  ASSERT_TRUE(PlayUntil([] { return IsConnected(); }));
  Append("c");
  EXPECT_TRUE(Hears("abc"));
}

TEST_F(SessionTest, WhatALoginAsksForComesOnABadLineToo) {
  Login();
  // A copy, since names are taken out of Server.Done below.
  const std::set<std::string> asked = Server.Done;
  EXPECT_GT(asked.size(), 5u);
  for (auto line : {server::BadLine::Lost, server::BadLine::Unanswered, server::BadLine::Doubled}) {
    Server.Line = line;
    Server.Hits.clear();
    for (const std::string& name : asked) {
      Play(3);
      // Taken out before the connection is cut, so that finding the name again proves that the new
      // login asked for it and was served.
      Server.Done.erase(name);
      Server.Disconnect();
      EXPECT_TRUE(PlayUntil([&] { return Server.Done.contains(name) && IsConnected() && HasSettled(); }))
          << name;
      // Makes sure that the trouble met this very command, as the test would otherwise prove
      // nothing about it.
      EXPECT_TRUE(Server.Hits.contains(name)) << name;
    }
  }
}

// Even one that asks for nothing sensible.
TEST_F(SessionTest, EachCommandThatThereIsEndsOnceOnABadLine) {
  Login();
  LoggerHelper::Mask(LogLevel::ERROR);  // some ask for a player whom the server doesn't know
  for (auto line : {server::BadLine::Lost, server::BadLine::Unanswered, server::BadLine::Doubled}) {
    Server.Line = line;
    Server.Hits.clear();
    for (const CommandType* type : CommandType::All()) {
      // The test commands are left out: test.faulty, for one, is made to fail.
      if (std::string_view(type->Name).starts_with("test.")) continue;
      SCOPED_TRACE(type->Name + (" " + engine::NameOf(line)));
      Server.Done.erase(type->Name);
      int ends = 0;
      // Built from the bare type, with RequestType itself as the message and thus without a field
      // set. In this way the loop needs no code for a particular command.
      engine::Pin<CommandBase> command =
          new CommandBase(*type, type->RequestType, engine::Callback<>(), type->Options.HasSpinner);
      // Success and failure raise the same counter, so 1 stands for one end, whichever it is; 0
      // would be a sender left waiting and 2 one told twice.
      command->SuccessCallBack = {Nobody, [&ends] { ++ends; }};
      command->CallOnFailure({Nobody, [&ends] { ++ends; }});
      command->SendToServer();
      Play(2.5);
      EXPECT_TRUE(Server.Hits.contains(type->Name));
      EXPECT_EQ(ends, 1);
      EXPECT_EQ(Spinners(), 0);
    }
  }
  LoggerHelper::Init();
}

TEST_F(SessionTest, AReplyMayLackEverything) {
  // The replies below are applied without the server's knowledge, so the two sides may come apart
  // in these points.
  MayDiffer.insert({"Good Morning", "bought today", "name", "tasks done", "thank-you"});
  Login();
  LoggerHelper::Mask(LogLevel::ERROR);  // a card without a number is no card
  for (const CommandType* type : CommandType::All()) {
    const std::string_view name = type->Name;
    if (name.starts_with("test.") || name == "rouge.action") continue;  // which is never sent without a step
    SCOPED_TRACE(name);
    google::protobuf::Any request, reply;
    // A command without a request or reply type leaves the Any empty.
    if (type->RequestType) request.PackFrom(*type->RequestType);
    if (type->ReplyType) reply.PackFrom(*type->ReplyType);
    // Calls the steps directly, with a reply in which no field is set: they must cope with
    // defaults and missing parts.
    EXPECT_NO_THROW(type->ApplyReply(request, reply, engine::Callback<>()));
    Play(0.5);  // whoever shows it reads it
  }
  LoggerHelper::Init();
}

TEST_F(SessionTest, WhateverAReplyCostsLeavesThePlayer) {
  MayDiffer.insert({"Gold", "bought today"});
  Login();
  LoggerHelper::Mask(LogLevel::ERROR);  // the replies lack all else
  // Goes up with each reply that is tried, so a command that ignores its costs is found out: the
  // amount would still be that of the one before.
  int left = 0;
  for (const CommandType* type : CommandType::All()) {
    // Finds the field of type CostList in the reply, if it has one. The cast below relies on that
    // type.
    const auto* field = type->ReplyType ? FindField(*type->ReplyType, *::CostList::descriptor()) : nullptr;
    if (!field) continue;
    std::unique_ptr<google::protobuf::Message> reply(type->ReplyType->New());
    auto* costs = static_cast<::CostList*>(reply->GetReflection()->MutableMessage(reply.get(), field));
    ::Cost& cost = *costs->add_cost();
    cost.set_type(::ResourceType);
    cost.set_id(static_cast<int>(PlayerDataKey::Gold));
    // The count is what the player has left, not the price: the first reply leaves him 1 gold, the
    // second 2.
    cost.set_count(++left);
    google::protobuf::Any request, packed;
    if (type->RequestType) request.PackFrom(*type->RequestType);
    packed.PackFrom(*reply);
    type->ApplyReply(request, packed, engine::Callback<>());
    EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Gold), left) << type->Name;
  }
  // Guards against a search that finds hardly a field and lets the loop pass without testing much.
  EXPECT_GT(left, 30);
  LoggerHelper::Init();
}

// Paid for once, though each connection is lost before the answer comes.
TEST_F(SessionTest, ACommandIsSentFourTimesAndThenGivenUp) {
  Login();
  Server.Misbehave = {.Drop = 1, .Only = "test.append"};
  Append("a");
  std::vector<double> arrivals;
  for (int repeats = 0; repeats < 4; ++repeats) {
    // The name stays the same over the four passes while Repeats goes from 0 to 3: the server
    // counts the repeats but does the work once.
    ASSERT_TRUE(PlayUntil(
        [&] { return PlayerOnServer->Kept<Init>().name() == "Newcomera" && Server.Repeats == repeats; }));
    arrivals.push_back(engine::Clock::RealTime());
    // The sender hears nothing while there are still tries left.
    EXPECT_EQ(Events, "");
    Server.Disconnect();
  }
  ExpectError("Try to send command name: test.append , Failure 0 times later");
  ExpectError("Command test.append Time Out.");
  ASSERT_TRUE(Hears(" given up"));
  // Four arrivals, less the first one.
  EXPECT_EQ(Server.Repeats, 3);
  EXPECT_EQ(Spinners(), 0);
  // The game has applied no reply here; it knows the name from the logins in between.
  ExpectNames("Newcomera");
  // The first repeat follows as soon as there is a connection again, the later ones about 5
  // seconds after the one before.
  EXPECT_LT(arrivals[1] - arrivals[0], 2);
  EXPECT_NEAR(arrivals[2] - arrivals[1], 5, 0.5);
  EXPECT_NEAR(arrivals[3] - arrivals[2], 5, 0.5);
}

// Who has not heard that he has bought something must see it before he can buy it again.
TEST_F(SessionTest, ACommandWithoutAnAnswerIsGivenUpAndAnotherLoginShowsWhatItDid) {
  Login();
  // Five seconds more than the minute after which a command is given up, so the answer comes too
  // late but does come.
  Server.Misbehave = {.Delay = 65, .Only = "test.append"};
  Append("a");
  Play(59);
  EXPECT_EQ(Events, "");
  EXPECT_EQ(Spinners(), 1);
  ExpectError("Command test.append Time Out.");
  ASSERT_TRUE(Hears(" given up", 3));
  EXPECT_EQ(Spinners(), 0);
  EXPECT_THAT(engine::World::Find<TipDialog>()->Text(), testing::HasSubstr("No answer from the server"));
  // The connection is over a minute old, so the doubt about the state leads to another login right
  // away. Its loading screen goes once the game has been entered again.
  ASSERT_TRUE(PlayUntil([] { return !LoadingManager::Instance()->IsLoading(); }));
  ExpectNames("Newcomera");
  EXPECT_TRUE(HasEntered(2));

  // The late answer changes nothing any more.
  PlayerOnServer->Kept<Init>().set_name("Ada");
  Server.Disconnect();
  ASSERT_TRUE(HasEntered(3));
  Play(70);
  ExpectNames("Ada");
  EXPECT_EQ(Events, " given up");
  // The first login, the one out of doubt and the one after the cut. The 70 seconds above would
  // have been enough for a fourth.
  EXPECT_EQ(Server.Logins, 3);
}

TEST_F(SessionTest, NobodyIsLateBecauseTheMachineSlept) {
  Login();
  Server.Misbehave = {.Drop = 1, .Only = "test.append"};
  Append("a");
  Play(1);
  // One frame of an hour, of which the session counts a single second. The command is thus 1 + 1 +
  // 50 = 52 seconds old after the next step, short of the 60.
  Frame(3600);
  Play(50);
  EXPECT_EQ(Events, "");
  Server.Misbehave = {};
  Server.Disconnect();
  EXPECT_TRUE(Hears("a"));

  // Nor does an answer that he slept on tell him what time it is.
  const int logins = Server.Logins;
  Server.Disconnect();
  ASSERT_TRUE(PlayUntil([&] { return Server.Logins > logins; }));
  // The server has the login, but the game has not yet read the answer. The next update finds that
  // more than 60 seconds have passed in the login state and logs in anew, so no time that is an
  // hour old is taken over.
  engine::Clock::AdvanceForTest(3600);
  ASSERT_TRUE(PlayUntil([] { return HasSettled() && IsConnected(); }));
  EXPECT_NEAR(TimeUtils::GetServerTimeMS(), TimeUtils::GetTimeMS(), 1000);
}

TEST_F(SessionTest, EachEndIsToldOnceWhateverFails) {
  Login();
  // A reply that can't be applied logs two errors: what went wrong in the steps, and which command
  // it was.
  for (const char* error : {"in the steps", "test.faulty could not be applied"}) ExpectError(error);
  FaultyCommand.Send(ModifyNameRequest(), {Nobody, [this] { Events += " done"; }})
      ->CallOnFailure({Nobody, [this] { Events += " failed"; }});
  ASSERT_TRUE(Hears(" failed"));
  EXPECT_EQ(Spinners(), 0);

  // An answer of the wrong type.
  Server.Misbehave = {.Drop = 1, .Only = "test.append"};
  ::Response mistyped;
  // An answer finds its command by this number. The server's own answer is dropped, so this one is
  // the first to arrive.
  mistyped.set_seqid(Append("a")->SeqId());
  mistyped.set_status(true);
  mistyped.mutable_detail()->PackFrom(IconResponse());
  for (const char* error : {"No readable PlayerInfoResponse", "test.append could not be applied"})
    ExpectError(error);
  CommandManager::Instance()->HandleResponse("test.append", mistyped);
  // Checked without letting time pass: the sender is told before HandleResponse returns.
  EXPECT_EQ(Events, " failed given up");
  Server.Misbehave = {};

  // A sender who fails harms nobody else, whether he hears of an answer or of none.
  Events.clear();
  ModifyNameRequest request;
  request.set_playername("b");
  ExpectError("no screen");
  AppendCommand.Send(request, [](const PlayerInfoResponse&) { throw engine::InvalidOperation("no screen"); })
      ->SuccessCallBack = {Nobody, [this] { Events += " done"; }};
  ASSERT_TRUE(Hears(" done"));
  // The server has done the earlier "a" as well, though its answer was dropped, and the reply to
  // "b" brings the whole name.
  ExpectNames("Newcomerab");
  Server.Misbehave = {.Drop = 1, .Only = "test.append"};
  for (const char* text : {"c", "d"}) {
    // Sends a new command and throws while others are still being given up. The one that comes
    // after it must hear of its end all the same.
    Append(text)->GiveUpCallBack = {Nobody, [this] {
                                      Events += " again";
                                      Append("!");
                                      throw engine::InvalidOperation("no screen");
                                    }};
    ExpectError("Command test.append Time Out.");
    ExpectError("no screen");
  }
  Play(60);
  Server.Misbehave = {};
  // Both senders have asked again, hence two "!" and no third.
  ASSERT_TRUE(Hears(" done again again!!"));
}

TEST_F(SessionTest, ACommandThatIsTooLargeKeepsNobodyBack) {
  Login();
  // Once the request fails while it is being sent, and once while it waits for a connection.
  for (bool isConnected : {true, false}) {
    if (!isConnected) {
      Server.Disconnect();
      ASSERT_TRUE(PlayUntil([] { return !IsConnected(); }));
    }
    Events.clear();
    ExpectError("Command test.append can't be sent: a session message that is too large");
    ExpectError("Command test.append Time Out.");
    // 17 << 20 is 17,825,792 characters, more than a session message may hold.
    Append(std::string(17 << 20, 'x'));
    Append("!");
    // Both ends together make 10 characters: 9 for " given up" and 1 for "!".
    PlayUntil([&] { return Events.size() >= 10; });
    // Either may end first; what counts is that the small command gets through.
    EXPECT_THAT(Events, testing::AnyOf(" given up!", "! given up"));
  }
  ExpectNames("Newcomer!!");
}

TEST_F(SessionTest, AfterAnOutageTheGameComesBackSoon) {
  Login();
  auto secondsUntilBack = [&] {
    double start = engine::Clock::RealTime();
    EXPECT_TRUE(PlayUntil([] { return IsConnected(); }));
    return engine::Clock::RealTime() - start;
  };
  Server.Restart(100);
  double lastDial = 0, longestPause = 0;
  // The condition stays false, so the full 100 seconds pass while each look measures the pause.
  PlayUntil(
      [&] {
        double now = engine::Clock::RealTime();
        // This state is the pause between two cycles. In the others the mark moves along, so the
        // difference is the length of the current pause.
        if (SessionManager::Instance()->GetServerState() != ServerState::SERVER_STATE_NOT_HAVE_CONNECT_INFO)
          lastDial = now;
        longestPause = std::max(longestPause, now - lastDial);
        return false;
      },
      100);
  // A pause is twice the last one, at most 15 seconds, times a random 0.7 to 1. At the limit that
  // is 10.5 to 15, and the half second above it leaves room for frames.
  EXPECT_GT(longestPause, 10);
  EXPECT_LT(longestPause, 15.5);
  EXPECT_LT(secondsUntilBack(), 15.5);
  ASSERT_TRUE(HasEntered(2));
  ASSERT_TRUE(PlayUntil(&HasSettled));

  // Who taps during the outage hears that there is no answer, and may tap again. That ends the pause.
  Server.Restart(100);
  Play(10);
  Append("a");
  Play(55);
  EXPECT_EQ(Spinners(), 1);
  ExpectError("Command test.append Time Out.");
  // 10 + 55 + 35.5 make 100.5 seconds: the server is just back, while the session may still be in
  // a long pause. "a" was given up after its minute.
  Play(35.5);
  EXPECT_EQ(Events, " given up");
  EXPECT_EQ(Spinners(), 0);
  Append("b");
  // Far less than a pause can last, so it is the new command that has ended it.
  EXPECT_LT(secondsUntilBack(), 0.5);
  ASSERT_TRUE(Hears(" given upb"));
  // "a" has not reached the server during the outage, and after it was given up it is not sent any
  // more.
  ExpectNames("Newcomerb");
}

TEST_F(SessionTest, AServerThatFallsSilentIsLeft) {
  Login();
  // The pings alone keep the connection from counting as silent.
  Play(100);
  EXPECT_FALSE(SessionManager::Instance()->IsReconnecting());
  // The player hears of it soon, and once more when all was well.
  Server.Misbehave = {.Drop = 1, .Only = "ping"};
  // Up to 10 seconds until the next ping and 4 of silence before it is told.
  EXPECT_TRUE(PlayUntil([] { return SessionManager::Instance()->IsReconnecting(); }, 14));
  EXPECT_TRUE(IsConnected());
  // An answer to something else ends the silence too, although pings still go unanswered.
  Append("a");
  ASSERT_TRUE(Hears("a"));
  EXPECT_FALSE(SessionManager::Instance()->IsReconnecting());
  Play(29);
  EXPECT_TRUE(IsConnected());
  // The connection is left between 29 and 41 seconds after that last answer.
  EXPECT_TRUE(PlayUntil([] { return !IsConnected(); }, 12));
  EXPECT_TRUE(HasEntered(2));
}

TEST_F(SessionTest, AStartThatFailsIsReported) {
  MayDiffer.insert(Everything);
  SignIn();
  const AccountInstance account = *AccountManager::CurrentAccount();
  Init& state = PlayerOnServer->Kept<Init>();
  const int64_t uid = state.uid();
  // After three rounds and one dial more; after a minute, if it is silence that the rounds are spent on.
  struct Case {
    const char* Name;
    std::function<void()> Prepare;
    const char* Error;
    // With one endpoint there are 3 * 1 + 1 = 4 dials, so a fault logged once per login comes 4
    // times. After a login without an answer it is 1: EndWithThisRound gives (1 + 1 - 1) / 1 * 1 =
    // 1, and no dial is left.
    int Errors;
    int Seconds;
  };
  // The order counts, as a case puts right what an earlier one spoilt: "unreadable state" signs in
  // again, "no player" gives a readable name, "no activities" restores the uid and "no server"
  // ends the delay.
  const Case cases[] = {
      {"expired token", [&] { PlayerOnServer->ForgetToken(); }, "login error: refused", 4, 1},
      {"no number", [&] { AccountManager::SetCurrentAccount({.Aid = "abc"}); }, "the account has no number",
       4, 1},
      {"unreadable state", [&] { SignIn(), state.set_name("\xff"); }, "login error: No readable Init", 4, 1},
      {"no player", [&] { state.set_name("Ada"), state.set_uid(0); }, "", 8, 1},
      {"no activities",
       [&] { state.set_uid(uid), Server.Misbehave = {.Drop = 1, .Only = "activity_list.getAll"}; },
       "Command activity_list.getAll Time Out.", 7, 60},
      {"no answer", [&] { Server.Misbehave = {.Delay = 1000, .Only = "login"}; }, "login error: no answer", 1,
       60},
      {"no server", [&] { Server.Misbehave = {}, Server.Restart(1000); }, "", 0, 1},
  };
  for (const Case& failure : cases) {
    SCOPED_TRACE(failure.Name);
    Events.clear();
    failure.Prepare();
    for (int i = 0; i < failure.Errors; ++i) ExpectError(failure.Error);
    double start = engine::Clock::RealTime();
    Start();
    ASSERT_TRUE(Hears(" failed", 70));
    EXPECT_NEAR(engine::Clock::RealTime() - start, failure.Seconds, 1);
    EXPECT_TRUE(LoadingManager::Instance()->GetLoading().empty());
    // Long enough to show that the session stays ended: no second report comes, and no late
    // success.
    Play(20);
    EXPECT_EQ(Events, " failed");
  }

  Events.clear();
  Start();
  Append("a");  // must not keep him from trying again
  ExpectError("Command test.append Time Out.");
  // FailStart gives the commands up before it calls the callback, hence this order.
  ASSERT_TRUE(Hears(" given up failed"));
  EXPECT_TRUE(LoadingManager::Instance()->GetLoading().empty());
}

TEST_F(SessionTest, SilentEndpointsAreLeft) {
  engine::ServerSocket silent, deaf;
  // Accepts the connection but leaves the login without an answer, while the silent one does not
  // even answer the dial.
  deaf.Received = {
      Nobody, [&](int connection, const engine::SessionMessage& message) {
        if (message.Type == engine::SessionMessage::Kind::Connect)
          deaf.Send(connection, {message.Type, engine::ParameterObject().SetBool("success", true)});
      }};
  SignIn();
  // The true server comes last, so both others have to be got over first.
  DataManager::Instance()->CacheServerConnectInfo("127.0.0.1", {silent.Port(), deaf.Port(), Server.Port()});
  ExpectError("login error: no answer");
  double start = engine::Clock::RealTime();
  Start();
  Play(50);
  ASSERT_TRUE(HasEntered(1));
  // 3 seconds for the dial without an answer and 60 for the login without one. Two dials are made
  // by then, and (2 + 3 - 1) / 3 * 3 = 3 leaves just the third, which is the true server.
  EXPECT_NEAR(engine::Clock::RealTime() - start, 63, 2);

  // Three rounds, and the first once more.
  SessionConnectorInfo info;
  info.ResetLoopTimes();
  std::vector<int> ports;
  while (!info.IsCycleOver()) ports.push_back(info.DequeueConnectInfo().Port);
  // 3 * 3 + 1 = 10; the last has the index 9 % 3 = 0 and so is the first endpoint again.
  EXPECT_EQ(ports.size(), 10u);
  EXPECT_EQ(ports.back(), silent.Port());
}

TEST_F(SessionTest, AServerThatHangsUpAtTheLoginIsAFailedOne) {
  engine::ServerSocket rude;
  int logins = 0;
  rude.Received = {
      Nobody, [&](int connection, const engine::SessionMessage& message) {
        if (message.Type == engine::SessionMessage::Kind::Connect)
          return rude.Send(connection, {message.Type, engine::ParameterObject().SetBool("success", true)});
        // Whatever comes after the connect is counted as a login and answered by hanging up.
        ++logins;
        rude.Close(connection);
      }};
  bool isReported = false;
  engine::HttpServer publisher(0, [&](const auto&) {
    isReported = true;
    return engine::HttpServer::Answer();
  });
  FailureAddress = publisher.Address();
  SignIn();
  DataManager::Instance()->CacheServerConnectInfo("127.0.0.1", {rude.Port()});
  // One endpoint is dialed 3 * 1 + 1 = 4 times. A loss before the game is entered counts as a
  // failed login, so the cycle goes on instead of beginning anew.
  for (int i = 0; i < 4; ++i) ExpectError("login error: the connection was lost");
  Start();
  ASSERT_TRUE(Hears(" failed"));
  EXPECT_EQ(logins, 4);
  // The address is asked for before the failure is reported, but that request runs on its own and
  // may arrive later.
  EXPECT_TRUE(WaitUntil([&] { return isReported; }));
}

TEST_F(SessionTest, AReplyMayEndTheGame) {
  Login();
  engine::Callback<void(const PlayerInfoResponse&)> restart = {Nobody, [this](const PlayerInfoResponse&) {
                                                                 Events += "restart";
                                                                 // Takes the managers away while a reply is still
                                                                 // being applied. The code that called this has to
                                                                 // get back without them, and the command sent below
                                                                 // finds none either.
                                                                 Destroy(Managers);
                                                                 // as a screen that closes might
                                                                 MyInfoCommand.Send();
                                                               }};
  ModifyNameRequest request;
  request.set_playername("a");
  AppendCommand.Send(request, restart);
  // Its reply arrives after the managers are gone. The session then stops instead of passing it
  // on, so "restart" is noted once.
  AppendCommand.Send(request, restart);
  PlayUntil([&] { return PlayerOnServer->Kept<Init>().name() == "Newcomeraa"; });
  Play(1);
  EXPECT_EQ(Events, "restart");
}

TEST_F(SessionTest, ASlowOrFaultyStartStillLeadsIntoTheGame) {
  SignIn();
  // Applies to two steps, the login and then the way into the game. Both have 60 seconds of their
  // own, so 25 each are no failure.
  Server.Misbehave.Delay = 25;  // the login, and the activities
  Start();
  ASSERT_TRUE(HasEntered(1));
  EXPECT_EQ(Events, " joined");
  Server.Misbehave = {};

  // What is lost or refused is asked for again.
  auto enterAgain = [&](int times) {
    Server.Disconnect();
    // Waits for the login with this number and leaves the trouble on for one second more, so that
    // it meets the request that follows. Logins and entries have the same number as long as none
    // fails.
    ASSERT_TRUE(PlayUntil([&] { return Server.Logins == times; }));
    Play(1);
    Server.Misbehave = {};
    EXPECT_TRUE(HasEntered(times));
  };
  Server.Misbehave = {.Drop = 1, .Only = "activity_list.getAll"};
  enterAgain(2);
  Server.Misbehave = {.Refuse = 1, .Only = "activity_list.getAll"};
  ExpectError("Server Unexpected Error 5002");
  enterAgain(3);

  // A state without a player, in the middle of the game: it is treated as a failed login, and the
  // next endpoint is dialed.
  PlayerOnServer->Push("push.init", Init());
  ExpectError("login error: no player");
  Server.SendPushes();
  EXPECT_TRUE(HasEntered(4));
}

TEST_F(SessionTest, BadMessagesCostOnlyThemselves) {
  Login();
  UpdateVersionPush notCosts;
  // In protobuf's wire format 8 is the tag of field 1 with a varint, and here no value follows.
  // Read as a nested message, this text can't be parsed.
  notCosts.set_newversion("\x08");
  PlayerOnServer->Push("push.costList", notCosts);
  // As no push has this name, it is passed to CommandManager like a response. No error is expected
  // of it.
  PlayerOnServer->Push("push.taskInfo", MyInfoResponse());  // the game does not know it
  ExpectError("The message push.costList is lost");
  Server.SendPushes();
  Append("!");
  EXPECT_TRUE(Hears("!"));
}

TEST_F(SessionTest, WhoIsRefusedOnHisWayBackComesToTheTitle) {
  bool isAtTitle = false;
  // Stands in for the title, so that going there just sets the flag.
  engine::World::DeclareScene("Start", {Nobody, [&] { isAtTitle = true; }});
  Login();
  engine::Ref<engine::Battle> battle = engine::Battle::Create(1);
  PlayerOnServer->ForgetToken();
  Server.Disconnect();
  LoggerHelper::Mask(LogLevel::ERROR);  // each refusal
  // Time for several cycles of refused logins. During a battle a refused cycle ends in a pause and
  // another cycle, not in a reload.
  Play(20);
  EXPECT_FALSE(isAtTitle) << "he still fights";
  // Ends the battle, so the next refused cycle leads to the title.
  Destroy(battle->Host());
  EXPECT_TRUE(PlayUntil([&] { return isAtTitle; }));
  LoggerHelper::Init();
}

TEST_F(SessionTest, WhoSignsInElsewhereEndsTheGameHere) {
  MayDiffer.insert(Everything);
  Login();
  Server.Misbehave = {.Drop = 1, .Only = "test.append"};
  Append("a");
  Play(1);
  // The old token is no longer valid, so the login after the cut can't succeed.
  PlayerOnServer->NewToken();
  Server.Disconnect();
  EXPECT_TRUE(PlayUntil([] { return DialogManager::FindDialog<MessageDialog>(); }));
  ExpectError("Command test.append Time Out.");
  Play(1);
  // GetServerState gives this when there is no SessionServer: the service was stopped, and nothing
  // dials behind the message.
  EXPECT_EQ(SessionManager::Instance()->GetServerState(), ServerState::SERVER_STATE_NOT_CONNECT);

  // Nothing lies over the message, and nothing takes it away.
  ExpectError("Command test.append Time Out.");
  // Sent without a service, it must end as well instead of leaving a spinner over the message.
  Append("b");
  DialogManager::CloseAll();
  Play(1);
  EXPECT_EQ(Events, " given up given up");
  EXPECT_EQ(Spinners(), 0);
  EXPECT_TRUE(DialogManager::FindDialog<MessageDialog>());
}

TEST_F(SessionTest, WhoIsSignedOutWhileHeJoinsCanReachTheMessage) {
  SignIn();
  PlayerOnServer->NewToken();
  Start();
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<MessageDialog>(); }));
  // StartService has put up the loading screen, which would lie over the message.
  EXPECT_FALSE(LoadingManager::Instance()->IsLoading());
}

TEST_F(SessionTest, ABattleIsNotInterruptedByAnotherLogin) {
  Login();
  engine::Ref<engine::Battle> battle = engine::Battle::Create(1);
  SessionManager::Instance()->DoubtState();
  // Over the 60 seconds after which the doubt would lead to a login, so it is the battle that
  // holds it back.
  Play(70);
  EXPECT_EQ(Server.Logins, 1);
  Destroy(battle->Host());
  EXPECT_TRUE(HasEntered(2));
}

TEST_F(SessionTest, AWindowThatHasClosedHearsNoAnswer) {
  Login();
  engine::Ref<TipManagerDialog> window = DialogManager::PopDialog<TipManagerDialog>();
  ModifyNameRequest request;
  request.set_playername("!");
  // Belongs to nobody and closes the window, before the second reply comes for it.
  AppendCommand.Send(request, {Nobody, [window](const PlayerInfoResponse&) { window->DestroyDialog(); }});
  // Has the window as its owner, and is therefore not called once that is gone.
  AppendCommand.Send(request, {window, [this](const PlayerInfoResponse&) { Events += "heard"; }});
  // The model is changed by the command's own steps, so the second "!" counts although its
  // receiver is gone.
  ASSERT_TRUE(PlayUntil([] { return PlayerData::Get().Nickname() == "Newcomer!!"; }));
  EXPECT_EQ(Events, "");
}

TEST_F(SessionTest, RemembersThePlayerOfEachServer) {
  auto uidMap = [] { return SettingUtil::GetAccountString(EAccountSettingKey::Server_Uid_Map); };
  SignIn();
  SettingUtil::SetAccountString(EAccountSettingKey::Server_Uid_Map, R"({"1":5,"3":777})");
  Start();
  ASSERT_TRUE(HasEntered(1));
  EXPECT_EQ(uidMap(), R"({"1":5,"3":777})");  // the server list knows no player yet

  // Now the list names player 9 on this server. The next login replaces the 5 in the entry "1" and
  // leaves that of server 3 as it was.
  DataManager::Instance()->CacheServerData(
      {.ServerId = server::SampleServer::ServerId, .PlayerDataList = {{.Playerid = 9}}});
  Server.Disconnect();
  ASSERT_TRUE(HasEntered(2));
  EXPECT_EQ(uidMap(), R"({"1":9,"3":777})");
}

TEST_F(SessionTest, PingsOnceThereIsAPlayer) {
  // Without player data the timer stands still, so these 20 seconds bring no ping nearer.
  Play(20);
  Login();
  // The timer starts at 0.5, and 9 seconds more make 9.5, just short of 10.
  Play(9);
  EXPECT_EQ(Server.Pings, 0);
  // The first ping is half a second away and the second follows 10 seconds later: 10.5 of the 12.
  EXPECT_TRUE(PlayUntil([&] { return Server.Pings == 2; }, 12));
}

}  // namespace

}  // namespace game
