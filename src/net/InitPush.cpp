#include "features/activities/PlayerActivityManager.h"
#include "foundation/LoggerHelper.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "net/Push.h"
#include "net/SessionManager.h"
#include "platform/PlatformManager.h"
#include "platform/TessilSDKDefinition.h"
#include "startup/LoadingManager.h"

namespace game {

namespace {

void EnterGame() {
  LoadingManager::Instance()->HideLoading(LoadingType::POST_INIT_DATA);
  bool isFirst = std::exchange(TessilSDKDefinition::GameState(), EGameState::GAMING) != EGameState::GAMING;
  PlatformManager::CurPlatform()->EnterGame(isFirst);
}

}  // namespace

// The player's whole state, after each login.
const Push<::Init> InitPush("push.init", [](const ::Init& state) {
  LoggerHelper::Info("Init Push Success");
  if (DataManager::Instance()->BuildNativerPlayer(state))
    PlayerActivityManager::Instance()->OnInitActivity(&EnterGame);
  else
    SessionManager::Instance()->FailLogin("no player");
});

}  // namespace game
