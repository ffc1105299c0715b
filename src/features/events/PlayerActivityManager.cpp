#include "features/events/PlayerActivityManager.h"

#include "activity_list.pb.h"
#include "features/events/ActivityCommands.h"
#include "foundation/Managers.h"
#include "net/SessionManager.h"

namespace game {

void PlayerActivityManager::OnInitActivity(engine::Callback<> loaded) {
  m_Loaded = std::move(loaded);
  StopAllRoutines();
  StartRoutine(AskUntilLoaded());
}

// Asks every ten seconds, as an answer may be lost or unreadable. A second answer does no harm, and after a
// lost connection the next login asks again.
engine::Routine PlayerActivityManager::AskUntilLoaded() {
  constexpr float secondsToRetry = 10;
  while (m_Loaded && SessionManager::Instance()->GetServerState() == ServerState::SERVER_CONNECTED) {
    GetActivityListCommand.Fetch(engine::Bind<&PlayerActivityManager::OnLoaded>(this));
    co_await engine::RealSeconds(secondsToRetry);
  }
}

void PlayerActivityManager::OnLoaded(const ::ActivityListResponse&) {
  if (auto loaded = std::exchange(m_Loaded, {})) loaded();
}

MANAGER(PlayerActivityManager)

}  // namespace game
