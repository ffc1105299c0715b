#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "net/Push.h"
#include "resource.pb.h"
#include "reward.pb.h"

namespace game {

// What the player has left of some currencies.
const Push<::PushCostList> CostListPush("push.costList", [](const ::PushCostList& push) {
  PlayerData* player = DataManager::Instance()->NativePlayerData();
  if (!player) return;
  for (const ::Cost& cost : push.costlist().cost()) {
    if (cost.type() != ResourceType) continue;
    ::Resource left;
    left.set_count(cost.count());
    player->SetPlayerDataByKey(static_cast<PlayerDataKey>(cost.id()), left);
  }
});

}  // namespace game
