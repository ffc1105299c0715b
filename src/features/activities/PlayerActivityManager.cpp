#include "features/activities/PlayerActivityManager.h"

#include "activity_list.pb.h"
#include "engine/core/Class.h"
#include "features/activities/ActivityCommands.h"
#include "foundation/GameUtils.h"

namespace game {

void PlayerActivityManager::OnInitActivity(engine::Callback<> loaded) {
  constexpr float secondsToRetry = 5;
  engine::Callback<> again = {this, [this, loaded] { OnInitActivity(loaded); }};
  GetActivityListCommand.Send({this, [loaded](const ::ActivityListResponse&) { loaded(); }})
      ->CallOnFailure(
          {this, [this, again] { GameUtils::DelayCallSceneRealTime(this, secondsToRetry, again); }});
}

REGISTER(PlayerActivityManager)

}  // namespace game
