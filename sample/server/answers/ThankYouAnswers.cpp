/*
 * Answers two requests: one tells the kept activity state, the other pays a first recharge reward.
 * Whether a goal is met is worked out anew from the kept Init message and the stage won, and the
 * ids paid so far are kept in the ActivityInfoResponse.
 */
#include "activity.pb.h"
#include "features/shop/PlayerRecharges.h"
#include "features/thankyou/FirstRechargePrototype.h"
#include "features/thankyou/PlayerFirstRecharge.h"
#include "init.pb.h"
#include "server/Answer.h"

namespace server {

namespace {

bool IsMet(Player& player, const game::FirstRechargePrototype& goal) {
  const auto& state = player.Kept<Init>();
  game::PlayerRecharges bought;
  bought.RefreshRechargeData(state.rechargeinfo());
  bought.TotalRecharge = state.totalrecharge();
  return game::PlayerFirstRecharge::IsMet(goal, bought, player.HasWon(goal.StageToWin()));
}

const Answer taken(game::GetActivityInfoCommand, &TellKept);

const Answer take(game::ReceiveFirstRechargeRewardCommand, [](Player& player, const auto& request,
                                                              auto& reply) {
  auto& presents = *player.Kept<ActivityInfoResponse>().mutable_firstrechargerewardid();
  const game::FirstRechargePrototype* goal = game::FirstRechargePrototypeDatas.Find(request.id());
  if (!goal || !IsMet(player, *goal)) throw Refusal(NotDone);
  // The id joins this list once the reward is given, and that is what refuses a second request.
  if (std::ranges::count(presents, goal->Id) > 0) throw Refusal(AlreadyTaken);
  player.GiveRewards(goal->Reward, reply);
  presents.Add(goal->Id);
});

}  // namespace

}  // namespace server
