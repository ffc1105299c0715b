#include "testing/ServerTest.h"

#include "battle/screen/BattleWinDialog.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/net/NetworkSecurity.h"
#include "engine/net/Transport.h"
#include "features/tutorials/TutorialsManager.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "net/CommandManager.h"
#include "net/SessionManager.h"
#include "platform/TessilSDKDefinition.h"
#include "startup/AccountManager.h"
#include "ui/DialogManager.h"

namespace game {

ServerTest::ServerTest() {
  engine::NetworkSecurity::Settings().PlainSessionsOnLoopback = true;
  LoadSampleTables();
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

bool ServerTest::IsConnected() {
  return SessionManager::Instance()->GetServerState() == ServerState::SERVER_CONNECTED;
}

bool ServerTest::HasSettled() {
  return TessilSDKDefinition::GameState() == EGameState::GAMING &&
         !CommandManager::Instance()->IsAnyUnderWay();
}

void ServerTest::PlayFrame(float seconds) {
  engine::LetNetworkWorkForTest();
  Frame(seconds);
}

void ServerTest::Play(double seconds) {
  for (double end = engine::Clock::RealTime() + seconds; engine::Clock::RealTime() < end;) PlayFrame(0.1f);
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
}

}  // namespace game
