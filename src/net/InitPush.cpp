/*
 * Turns the push that follows a login into the player's state and leads on into the game. If the
 * state can't be read or built, the login fails; otherwise it is finished, and EnterGame is handed
 * on as the callback of the activities' start.
 */
#include "features/events/PlayerActivityManager.h"
#include "foundation/LoggerHelper.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "net/Push.h"
#include "net/SessionManager.h"
#include "platform/PlatformManager.h"
#include "platform/TessilSDKDefinition.h"
#include "ui/LoadingManager.h"

namespace game {

namespace {

void EnterGame() {
  LoadingManager::Instance()->HideLoading(LoadingType::POST_INIT_DATA);
  // The exchange sets the state and tells whether it was already GAMING, so a later login in the
  // same run isn't a first entry.
  bool isFirst = std::exchange(TessilSDKDefinition::GameState(), EGameState::GAMING) != EGameState::GAMING;
  PlatformManager::CurPlatform()->EnterGame(isFirst);
  SessionManager::Instance()->FinishStart();
}

// The player's whole state, after each login.
class InitPush final : public PushBase {
 public:
  InitPush() : PushBase("push.init") {}

 private:
  // One that is of no use is asked for again, by another login.
  void Apply(std::string_view bytes) const override {
    try {
      // A false result is thrown, so that it reaches FailLogin the same way as an unreadable
      // message.
      if (!DataManager::Instance()->BuildNativerPlayer(ReadMessage<::Init>(bytes)))
        throw MessageError("no player");
    } catch (const std::exception& failure) {
      return SessionManager::Instance()->FailLogin(failure.what());
    }
    LoggerHelper::Info("Init Push Success");
    SessionManager::Instance()->FinishLogin();
    PlayerActivityManager::Instance()->OnInitActivity(&EnterGame);
  }
};
const InitPush initPush;

}  // namespace

}  // namespace game
