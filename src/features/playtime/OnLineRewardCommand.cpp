#include "features/playtime/OnLineRewardCommand.h"

#include "features/playtime/PlayerOnLineReward.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "online.pb.h"

namespace game {

const Command<GetOnlineRewardRequest, GetOnlineRewardResponse> GetOnlineRewardCommand(
    "online.getReward", [](const auto& reply) {
      PlayerData::Get().Record<PlayerOnLineReward>().LoadOnLineInfo(reply.onlineinfo());
      RewardManager::HandleRewardList(reply.reward());
    });

void TakeOnlineReward(int id) {
  GetOnlineRewardRequest request;
  request.set_id(id);
  GetOnlineRewardCommand.Send(request);
}

}  // namespace game
