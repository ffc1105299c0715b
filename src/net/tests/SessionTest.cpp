#include "engine/text/Language.h"
#include "foundation/EventManager.h"
#include "foundation/Events.h"
#include "foundation/TimeManager.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "net/CommandManager.h"
#include "net/PingpangManager.h"
#include "net/PlayerCommands.h"
#include "net/SessionConnectorInfo.h"
#include "net/SessionManager.h"
#include "platform/PlatformManager.h"
#include "player.pb.h"
#include "server/Answer.h"
#include "settings/SettingUtil.h"
#include "startup/AccountManager.h"
#include "startup/LoadingManager.h"
#include "testing/ServerTest.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

constexpr int SoldOut = 108;

// Adds to the player's name, so that a command which is done twice shows. As all replies do, this one tells
// the new value.
const Command<ModifyNameRequest, PlayerInfoResponse> AppendCommand(
    "test.append", [](const PlayerInfoResponse& reply) {
      DataManager::Instance()->NativePlayerData()->Nickname = reply.name();
    });
const server::Answer append(AppendCommand, [](server::Player& player, const ModifyNameRequest& request,
                                              PlayerInfoResponse& reply) {
  if (request.playername().empty()) throw server::Refusal(SoldOut);
  std::string& name = *player.Kept<Init>().mutable_name();
  reply.set_name(name += request.playername());
});

class SessionTest : public ServerTest {
 protected:
  SessionTest() { PlatformManager::SetCurPlatform(std::make_unique<Store>(this)); }

  engine::Pin<CommandBase> Append(const std::string& text) {
    ModifyNameRequest request;
    request.set_playername(text);
    auto command = AppendCommand.Send(request, [this, text](const PlayerInfoResponse&) { Events += text; });
    command->FailCallBack = [this](const Error*) { Events += " refused"; };
    command->GiveUpCallBack = [this] { Events += " given up"; };
    return command;
  }
  // Both sides have done the same.
  void ExpectNames(const std::string& name) {
    EXPECT_EQ(PlayerOnServer->Kept<Init>().name(), name);
    EXPECT_EQ(DataManager::Instance()->NativePlayerData()->Nickname, name);
  }
  void Start() {
    SessionManager::Instance()->StartService(
        [this](bool isLoggedIn) { Events += isLoggedIn ? " joined" : " failed"; });
  }
  bool Hears(const std::string& events, double atMost = 60) {
    PlayUntil([&] { return Events == events; }, atMost);
    EXPECT_EQ(Events, events);
    return Events == events;
  }
  static int Spinners() {
    auto isSpinner = [](const auto& job) { return job.Type == LoadingType::MSG; };
    return static_cast<int>(std::ranges::count_if(LoadingManager::Instance()->GetLoading(), isSpinner));
  }

  // The game has been entered so many times, the first one told as such.
  bool HasEntered(int times) {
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
  Login();
  EXPECT_EQ(DataManager::Instance()->NativePlayerData()->Uuid, PlayerOnServer->Kept<Init>().uid());
  EXPECT_EQ(DataManager::Instance()->NativePlayerData()->GetAmount(PlayerDataKey::Gold), 5000);

  Append("!")->SuccessCallBack = [this] { Events += " done"; };
  EXPECT_EQ(Spinners(), 1);
  ASSERT_TRUE(Hears("! done"));
  EXPECT_EQ(Spinners(), 0);
  ExpectNames("Newcomer!");

  // The currencies as the server has them now.
  PlayerOnServer->Kept<Init>().mutable_resource(0)->set_count(7);
  UpdatePlayerResCommand.Send([this](const GetPlayerResInfoResponse&) { Events = "synced"; });
  EXPECT_EQ(Spinners(), 0);
  ASSERT_TRUE(Hears("synced"));
  EXPECT_EQ(DataManager::Instance()->NativePlayerData()->GetAmount(PlayerDataKey::Gold), 7);

  // Time that stands still stops no reply.
  TimeManager::RequestTimeScale(Managers, 0);
  Frames(2);
  Append("?");
  EXPECT_TRUE(Hears("synced?"));
}

TEST_F(SessionTest, ARefusalShowsATip) {
  Login();
  engine::Language::AddTerms("English", R"({"Error/108": "Sold out"})");
  Append("");
  ASSERT_TRUE(Hears(" refused"));
  ASSERT_TRUE(engine::World::Find<TipDialog>());
  EXPECT_EQ(engine::World::Find<TipDialog>()->Text(), "Sold out");
  Play(1.7);
  EXPECT_FALSE(engine::World::Find<TipDialog>());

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
  ASSERT_TRUE(PlayUntil([&] { return PlayerOnServer->Kept<Init>().name() == "Newcomerab"; }));
  Server.Misbehave.Drop = 0;
  Server.Disconnect();
  ASSERT_TRUE(PlayUntil([] { return !IsConnected(); }));
  EXPECT_EQ(Spinners(), 0);
  Append("c");
  EXPECT_EQ(Spinners(), 1);
  ASSERT_TRUE(Hears(" joinedabc"));
  ASSERT_TRUE(HasEntered(2));
  ExpectNames("Newcomerabc");

  // A frame that breaks off, and answers that come twice.
  Events.clear();
  Server.Misbehave.Cut = 1;
  Append("d");
  ASSERT_TRUE(PlayUntil([] { return !IsConnected(); }));
  Server.Misbehave = {.Repeat = 1};
  ASSERT_TRUE(Hears("d"));
  ExpectNames("Newcomerabcd");

  // An answer that comes to the next connection before the command is sent again.
  Server.Misbehave = {.Drop = 1};
  auto command = Append("e");
  ASSERT_TRUE(PlayUntil([&] { return PlayerOnServer->FindAnswer(command->SeqId()); }));
  Server.Misbehave = {};
  Server.Disconnect();
  ASSERT_TRUE(PlayUntil([] { return !IsConnected(); }));
  CommandManager::Instance()->HandleResponse("test.append", *PlayerOnServer->FindAnswer(command->SeqId()));
  ASSERT_TRUE(PlayUntil([] { return IsConnected(); }));
  Play(6);
  EXPECT_EQ(Events, "de");
}

TEST_F(SessionTest, AServerThatIsAwayIsWaitedFor) {
  Login();
  Server.Restart(100);
  Append("!");
  Play(95);
  EXPECT_EQ(Events, "");
  EXPECT_EQ(Spinners(), 0);  // it would keep the player from everything for all that time
  Play(65);                  // the longest pause
  ASSERT_TRUE(Hears("!"));
}

TEST_F(SessionTest, AnUnansweredCommandIsGivenUp) {
  Login();
  Server.Misbehave.Delay = 62;
  Append("a");
  Play(61);
  EXPECT_EQ(Spinners(), 0);
  ASSERT_TRUE(Hears("a"));  // late, but it counts

  Server.Misbehave = {.Drop = 1};
  Append("b");
  Play(61);
  Server.Misbehave = {};
  ExpectError("Command test.append Time Out.");
  Append("c");
  ASSERT_TRUE(Hears("a given upc"));

  // What is given up may send at once, or fail to clean up: that harms no other command.
  Events.clear();
  Server.Misbehave = {.Drop = 1};
  for (const char* text : {"d", "e"}) {
    Append(text)->GiveUpCallBack = [this] {
      Events += " again";
      Append("!");
      throw engine::InvalidOperation("no screen");
    };
    ExpectError("Command test.append Time Out.");
    ExpectError("no screen");
  }
  Play(61);
  Server.Misbehave = {};
  Append("f");
  PlayUntil([&] { return Events.size() >= 15; });
  EXPECT_EQ(Events, " again again!!f");
}

TEST_F(SessionTest, AFailedFirstLoginIsReported) {
  SignIn();
  // The session ends after three rounds and one dial more.
  struct Case {
    const char* Name;
    std::function<void()> Prepare;
    const char* Error;
    int Errors;
  };
  AccountInstance account = *AccountManager::CurrentAccount();
  const Case cases[] = {
      {"expired token", [&] { PlayerOnServer->ForgetToken(); }, "login error: refused", 4},
      {"no number", [&] { AccountManager::SetCurrentAccount({.Aid = "abc"}); }, "the account has no number",
       4},
      {"no server", [&] { AccountManager::SetCurrentAccount(account), Server.Restart(1000); }, "", 0},
  };
  for (const Case& failure : cases) {
    SCOPED_TRACE(failure.Name);
    Events.clear();
    failure.Prepare();
    for (int i = 0; i < failure.Errors; ++i) ExpectError(failure.Error);
    Start();
    ASSERT_TRUE(Hears(" failed"));
    Play(1);
    EXPECT_TRUE(LoadingManager::Instance()->GetLoading().empty());
  }

  // With a dialog, the player's answer comes first.
  engine::Callback<void(int)> answer;
  SessionManager::Instance()->ShowConnectServerFailDialog = [&](engine::Callback<void(int)> callback) {
    answer = callback;
  };
  Events.clear();
  Start();
  ASSERT_TRUE(PlayUntil([&] { return bool(answer); }));
  EXPECT_EQ(Events, "");
  answer(0);
  EXPECT_EQ(Events, " failed");
}

TEST_F(SessionTest, SilentEndpointsAreLeft) {
  engine::ServerSocket silent, deaf;
  deaf.Received = [&](int connection, const engine::SessionMessage& message) {
    if (message.Type == engine::SessionMessage::Kind::Connect)
      deaf.Send(connection, {message.Type, engine::ParameterObject().SetBool("success", true)});
  };
  SignIn();
  DataManager::Instance()->CacheServerConnectInfo("127.0.0.1", {silent.Port(), deaf.Port(), Server.Port()});
  ExpectError("login error: no answer");
  double start = engine::Clock::RealTime();
  Start();
  ASSERT_TRUE(HasEntered(1));
  EXPECT_NEAR(engine::Clock::RealTime() - start, 13, 1);

  // Three rounds, and the first once more.
  SessionConnectorInfo info;
  info.ResetLoopTimes();
  std::vector<int> ports;
  while (!info.IsCycleOver()) ports.push_back(info.DequeueConnectInfo().Port);
  EXPECT_EQ(ports.size(), 10u);
  EXPECT_EQ(ports.back(), silent.Port());
}

TEST_F(SessionTest, AServerThatHangsUpAtTheLoginIsAFailedOne) {
  engine::ServerSocket rude;
  int logins = 0;
  rude.Received = [&](int connection, const engine::SessionMessage& message) {
    if (message.Type == engine::SessionMessage::Kind::Connect)
      return rude.Send(connection, {message.Type, engine::ParameterObject().SetBool("success", true)});
    ++logins;
    rude.Close(connection);
  };
  bool isReported = false;
  engine::HttpServer publisher(0, [&](const auto&) {
    isReported = true;
    return engine::HttpServer::Answer();
  });
  FailureAddress = publisher.Address();
  SignIn();
  DataManager::Instance()->CacheServerConnectInfo("127.0.0.1", {rude.Port()});
  for (int i = 0; i < 4; ++i) ExpectError("login error: the connection was lost");
  Start();
  ASSERT_TRUE(Hears(" failed"));
  EXPECT_EQ(logins, 4);
  EXPECT_TRUE(WaitUntil([&] { return isReported; }));
}

TEST_F(SessionTest, AReplyMayEndTheGame) {
  Login();
  auto restart = [this](const PlayerInfoResponse&) {
    Events += "restart";
    Destroy(Managers);
    MyInfoCommand.Send();  // as a screen that closes might
  };
  ModifyNameRequest request;
  request.set_playername("a");
  AppendCommand.Send(request, restart);
  AppendCommand.Send(request, restart);
  PlayUntil([&] { return PlayerOnServer->Kept<Init>().name() == "Newcomeraa"; });
  Play(1);
  EXPECT_EQ(Events, "restart");
}

TEST_F(SessionTest, TheActivitiesAreAskedForUntilTheyCome) {
  SignIn();
  Start();
  ASSERT_TRUE(PlayUntil([&] { return Server.Logins == 1; }));
  Server.Misbehave.Refuse = 1;
  ExpectError("Server Unexpected Error 5002");
  Play(1);
  Server.Misbehave.Refuse = 0;
  EXPECT_TRUE(HasEntered(1));
}

TEST_F(SessionTest, AStateWithoutAPlayerIsAFailedLogin) {
  SignIn();
  int64_t uid = PlayerOnServer->Kept<Init>().uid();
  PlayerOnServer->Kept<Init>().set_uid(0);
  ExpectError("Try Build PlayerData but Proto Data Invalid. nativeConnectorData.Uid <= 0");
  ExpectError("login error: no player");
  Start();
  ASSERT_TRUE(Hears(" joined"));
  ASSERT_TRUE(PlayUntil([] { return !IsConnected(); }));
  PlayerOnServer->Kept<Init>().set_uid(uid);
  EXPECT_TRUE(HasEntered(1));

  PlayerOnServer->Push("push.init", Init());
  ExpectError("login error: no player");
  Server.SendPushes(*PlayerOnServer);
  EXPECT_TRUE(HasEntered(2));
}

TEST_F(SessionTest, BadMessagesCostOnlyThemselves) {
  Login();
  Init broken;
  broken.set_name("\xff");
  PlayerOnServer->Push("push.init", broken);
  PlayerOnServer->Push("push.taskInfo", MyInfoResponse());  // the game does not know it
  ExpectError("MessageError");
  Server.SendPushes(*PlayerOnServer);
  Append("!");
  EXPECT_TRUE(Hears("!"));
}

TEST_F(SessionTest, RemembersThePlayerOfEachServer) {
  auto uidMap = [] { return SettingUtil::GetAccountString(EAccountSettingKey::Server_Uid_Map); };
  SignIn();
  SettingUtil::SetAccountString(EAccountSettingKey::Server_Uid_Map, R"({"1":5,"3":777})");
  Start();
  ASSERT_TRUE(HasEntered(1));
  EXPECT_EQ(uidMap(), R"({"1":5,"3":777})");  // the server list knows no player yet

  DataManager::Instance()->CacheServerData(
      {.ServerId = server::SampleServer::ServerId, .PlayerDataList = {{.Playerid = 9}}});
  Server.Disconnect();
  ASSERT_TRUE(HasEntered(2));
  EXPECT_EQ(uidMap(), R"({"1":9,"3":777})");
}

TEST_F(SessionTest, PingsOnceThereIsAPlayer) {
  Play(20);
  Login();
  Play(9);
  EXPECT_EQ(Server.Pings, 0);
  EXPECT_TRUE(PlayUntil([&] { return Server.Pings == 2; }, 12));
}

}  // namespace

}  // namespace game
