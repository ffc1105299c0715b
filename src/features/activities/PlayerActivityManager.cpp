#include "features/activities/PlayerActivityManager.h"

#include "activity_list.pb.h"
#include "engine/core/Class.h"
#include "features/activities/ActivityCommands.h"
#include "foundation/GameUtils.h"

namespace game {

void PlayerActivityManager::OnInitActivity(engine::Callback<> loaded) {
  constexpr float secondsToRetry = 5;
  engine::Callback<> retry = {this, [this, loaded] {
                                GameUtils::DelayCallSceneRealTime(
                                    this, secondsToRetry, {this, [this, loaded] { OnInitActivity(loaded); }});
                              }};
  GetActivityListCommand.Send({engine::Nobody, [loaded](const ::ActivityListResponse&) { loaded(); }})
      ->CallOnFailure(retry);
}

REGISTER(PlayerActivityManager)

}  // namespace game
