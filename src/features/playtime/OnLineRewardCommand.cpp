#include "features/playtime/OnLineRewardCommand.h"

#include "engine/ui/Sprite.h"
#include "features/playtime/PlayerOnLineReward.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "online.pb.h"
#include "ui/BaseItemCell.h"
#include "ui/ResTopItem.h"

namespace game {

const Command<GetOnlineRewardRequest, GetOnlineRewardResponse> GetOnlineRewardCommand(
    "online.getReward", [](const auto& reply) {
      PlayerData::Get().Record<PlayerOnLineReward>().LoadOnLineInfo(reply.onlineinfo());
      RewardManager::HandleRewardList(reply.reward(), {.OpenWnd = false});
    });

void TakeOnlineReward(int id, BaseItemCell& cell) {
  GetOnlineRewardRequest request;
  request.set_id(id);
  GetOnlineRewardCommand.Send(request,
                              {&cell, [&cell](const GetOnlineRewardResponse& reply) {
                                 for (const RewardData& reward : RewardManager::GetRewardData(reply.reward()))
                                   ResTopItem::FlyToCounters(reward, cell.Icon->Host());
                               }});
}

}  // namespace game
