#include "data/SystemPrototype.h"
#include "evaluate.pb.h"
#include "features/reminders/GotoEvaluateDialog.h"
#include "init.pb.h"
#include "recharge.pb.h"
#include "server/Answer.h"

namespace server {

namespace {

constexpr int AlreadyClaimed = 28;

// The reply has no room for the reward.
const Answer rated(game::GetEvaluateRewardCommand, [](Player& player, const auto&, auto& reply) {
  auto& claimed = player.Kept<GetEvaluateRewardResponse>();
  if (claimed.flag()) throw Refusal(AlreadyClaimed);
  claimed.set_flag(true);
  reply = claimed;
  RechargeAwardResponse reward;
  constexpr int row = 6;
  for (int id : game::SystemDatas[row].Para) player.GiveReward(id, reward);
  *reward.mutable_rechargeinfo() = player.Kept<Init>().rechargeinfo();
  player.Push("push.rechargeAward", reward);
});

}  // namespace

}  // namespace server
