/*
 * Requests the activity list from the server and calls back once a reply arrives; a request that
 * fails is sent again five seconds later, with no limit on the number of attempts.
 */
#include "features/activities/PlayerActivityManager.h"

#include "activity_list.pb.h"
#include "features/activities/ActivityCommands.h"
#include "foundation/GameUtils.h"
#include "foundation/Managers.h"

namespace game {

void PlayerActivityManager::OnInitActivity(engine::Callback<> loaded) {
  constexpr float secondsToRetry = 5;
  auto retry = [this, loaded] {
    GameUtils::DelayCallSceneRealTime(this, secondsToRetry, [this, loaded] { OnInitActivity(loaded); });
  };
  GetActivityListCommand.Send([loaded](const ::ActivityListResponse&) { loaded(); })->CallOnFailure(retry);
}

MANAGER(PlayerActivityManager)

}  // namespace game
