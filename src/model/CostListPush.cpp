#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "net/Push.h"
#include "reward.pb.h"

namespace game {

// What the player has paid for outside of a command.
const Push<::PushCostList> CostListPush("push.costList", [](const ::PushCostList& push) {
  if (PlayerData* player = DataManager::NativePlayerData()) player->OnUseCostList(push.costlist());
});

}  // namespace game
