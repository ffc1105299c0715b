#include "evaluate.pb.h"
#include "features/reminders/GotoEvaluateDialog.h"
#include "push.pb.h"
#include "recharge.pb.h"
#include "server/Answer.h"

namespace server {

namespace {

// The reply has no room for the reward: the player is told what he has now.
const Answer rated(game::GetEvaluateRewardCommand, [](Player& player, const auto&, auto& reply) {
  auto& claimed = player.Kept<GetEvaluateRewardResponse>();
  if (claimed.flag()) throw Refusal(AlreadyTaken);
  claimed.set_flag(true);
  reply = claimed;
  RechargeAwardResponse given;
  player.GiveRewards(game::GotoEvaluateDialog::Rewards(), given);
  PushCostList amounts;
  for (const ::Reward& reward : given.rewards().reward()) {
    Cost& amount = *amounts.mutable_costlist()->add_cost();
    amount.set_type(reward.type());
    amount.set_id(reward.id());
    amount.set_count(reward.totalcount());
  }
  player.Push("push.costList", amounts);
});

}  // namespace

}  // namespace server
