#include "features/playtime/OnLineRewardCommand.h"
#include "features/playtime/OnLineRewardPrototype.h"
#include "init.pb.h"
#include "online.pb.h"
#include "server/Answer.h"

namespace server {

namespace {

const Answer takeReward(game::GetOnlineRewardCommand, [](Player& player, const auto& request, auto& reply) {
  OnlineInfo& online = *player.Kept<Init>().mutable_onlineinfo();
  const game::OnLineRewardPrototype* row = game::OnLineRewardDatas.Find(request.id());
  if (!row || online.onlinetime() < row->OnlineTime * int64_t{1000}) throw Refusal(NotYet);
  if (std::ranges::count(online.receiveid(), request.id()) > 0) throw Refusal(AlreadyTaken);
  online.add_receiveid(request.id());
  player.GiveRewards(row->Reward, reply);
  *reply.mutable_onlineinfo() = online;
});

}  // namespace

}  // namespace server
