#include "testing/ServerTest.h"

#include "battle.pb.h"
#include "battle/screen/BattleWinDialog.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/net/NetworkSecurity.h"
#include "engine/net/Transport.h"
#include "features/tutorials/TutorialsManager.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "net/CommandManager.h"
#include "net/CommandType.h"
#include "net/SessionManager.h"
#include "platform/TessilSDKDefinition.h"
#include "startup/AccountManager.h"
#include "testing/PlayerInWords.h"
#include "ui/DialogManager.h"
#include "ui/LoadingManager.h"

namespace game {

ServerTest::ServerTest() {
  engine::NetworkSecurity::Settings().PlainSessionsOnLoopback = true;
  LoadSampleTables();
}

// For .ci/bad-lines: what the program can send, and what its line has failed in a test. It goes to
// std::cerr, since what a passed test writes to std::cout is not shown.
static void ListCommands(const server::SampleServer& server) {
  static bool isListed = false;
  if (!std::exchange(isListed, true))
    for (const CommandType* type : CommandType::All()) std::cerr << "Known: " << type->Name << "\n";
  for (const std::string& name : server.Hits)
    if (server.Done.contains(name)) std::cerr << "Failed: " << name << "\n";
}

void ServerTest::TearDown() {
  if (HasFailure() || !PlayerOnServer || !SessionManager::Instance() || !DataManager::NativePlayerData())
    return;
  Server.Misbehave = {};
  if (std::exchange(Server.Line, server::BadLine::None) != server::BadLine::None) ListCommands(Server);
  // The next start ends a battle that is on, and brings what was won but not yet taken.
  const bool isInBattle = PlayerOnServer->Kept<BattleStartRequest>().battletype() != ::BATTLE_INVALID;
  const bool hasMoreToCome = PlayerOnServer->Kept<BattleAcceptRewardResponse>().reward().reward_size() > 0;
  if (!isInBattle && !hasMoreToCome && !MayDiffer.contains(Everything)) StartAnew();
}

void ServerTest::StartAnew() {
  // Whatever has gone wrong before, he may play on.
  EXPECT_TRUE(PlayUntil([] { return HasSettled() && IsConnected(); }));
  for (const LoadingManager::LoadJob& job : LoadingManager::Instance()->GetLoading())
    EXPECT_NE(job.Type, LoadingType::MSG) << "he still waits";
  // As if it were a minute later: what ends while the game starts isn't told. The login brings the time again.
  constexpr int64_t minute = 60'000;
  TimeUtils::SetServerTimeMS(TimeUtils::GetServerTimeMS() + minute);
  const PlayerInWords before;
  Restart();
  LoadSampleTables();
  SignIn();
  SessionManager::Instance()->StartService(nullptr);
  ASSERT_TRUE(PlayUntil(&HasSettled));
  const PlayerInWords after;
  auto compare = [this](const std::string& thing, const std::string& was, const std::string& is) {
    auto isMeant = [&](const std::string& name) { return thing.starts_with(name); };
    if (was != is && std::ranges::none_of(MayDiffer, isMeant))
      ADD_FAILURE() << thing << ": the game has '" << was << "', its next start '" << is << "'";
  };
  auto find = [](const auto& words, const std::string& thing) {
    return words.contains(thing) ? words.at(thing) : "none";
  };
  for (const auto& [thing, words] : before.Goods) compare(thing, words, find(after.Goods, thing));
  for (const auto& [thing, words] : after.Goods)
    if (!before.Goods.contains(thing)) compare(thing, "none", words);
  // Of his doings the next start may know more, as it asks for all that is open, and the day may be new.
  for (const auto& [thing, words] : before.Doings) compare(thing, words, find(after.Doings, thing));
}

void ServerTest::SignIn() {
  if (!PlayerOnServer) {
    PlayerOnServer = &Server.AllPlayers().Add("test device");
    PlayerOnServer->Kept<Init>().mutable_resource(0)->set_count(5000);  // gold to spend
  }
  AccountManager::SetCurrentAccount({.Aid = std::to_string(PlayerOnServer->Aid()),
                                     .DeviceId = PlayerOnServer->DeviceId,
                                     .Token = PlayerOnServer->NewToken(),
                                     .LastServerId = server::SampleServer::ServerId});
  DataManager::Instance()->CacheServerConnectInfo("127.0.0.1", {Server.Port()});
  SessionManager::Instance()->ChooseServer(server::SampleServer::Zone);
}

::StoryInfo& ServerTest::AddStage(std::array<int, 3> place, bool isWon) {
  ::StoryInfo& stage = *PlayerOnServer->Kept<Init>().add_story();
  stage.set_chapterid(place[0]);
  stage.set_areaindex(place[1]);
  stage.set_stageindex(place[2]);
  stage.set_iswin(isWon);
  return stage;
}

bool ServerTest::IsConnected() {
  return SessionManager::Instance()->GetServerState() == ServerState::SERVER_CONNECTED;
}

bool ServerTest::HasSettled() {
  return DataManager::NativePlayerData() && TessilSDKDefinition::GameState() == EGameState::GAMING &&
         !CommandManager::Instance()->IsAnyUnderWay();
}

void ServerTest::Play(double seconds) {
  using engine::Clock;
  const double end = Clock::RealTime() + seconds;
  if (Server.Line == server::BadLine::None) {
    while (Clock::RealTime() < end) Frame(0.1f);
    return;
  }
  // A window that has waited for its answer opens only then, and is not hit while it moves.
  constexpr double recovery = 3, opening = 0.5;
  double settledAt = Clock::RealTime() - opening;
  auto isOver = [&] {
    if (!IsConnected() || !HasSettled()) settledAt = Clock::RealTime();
    return Clock::RealTime() >= end && Clock::RealTime() >= settledAt + opening;
  };
  while (!isOver() && Clock::RealTime() < end + recovery) Frame(0.1f);
}

void ServerTest::WinBattle() {
  ASSERT_TRUE(PlayUntil([] { return StageManager::FindBattle() && StageManager::FindBattle()->IsRunning; }));
  Play(1);
  StageManager::Instance()->KillTower(StageManager::Instance()->EnemyArmy.Get());
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<BattleWinDialog>(); }));
  Play(2);
  DialogManager::FindDialog<BattleWinDialog>()->BTN_BackToMainScreen();
}

void ServerTest::Login() {
  SignIn();
  SessionManager::Instance()->StartService(nullptr);
  ASSERT_TRUE(PlayUntil(&HasSettled));
  TutorialsManager::MarkAllKnown();
  const char* line = std::getenv("BAD_LINE");
  if (!line) return;
  Server.Line = engine::ParseEnum<server::BadLine>(line);
  // What a login asks for is failed in SessionTest.
  for (const std::string& name : Server.Done) std::cerr << "Failed: " << name << "\n";
}

void ServerTest::ComeAgain() {
  const server::BadLine line = std::exchange(Server.Line, server::BadLine::None);
  const int logins = Server.Logins;
  SignIn();
  SessionManager::Instance()->StartService(nullptr);
  ASSERT_TRUE(PlayUntil([&] { return Server.Logins > logins; }) && PlayUntil(&HasSettled));
  Server.Line = line;
  Play(1);
}

}  // namespace game
