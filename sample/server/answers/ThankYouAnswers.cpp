#include "activity.pb.h"
#include "features/passes/PlayerStoryPass.h"
#include "features/passes/PlayerWarToken.h"
#include "features/thankyou/FirstRechargePrototype.h"
#include "features/thankyou/PlayerFirstRecharge.h"
#include "init.pb.h"
#include "server/Answer.h"

namespace server {

namespace {

bool HasBought(Player& player, int product) {
  return std::ranges::any_of(player.Kept<Init>().rechargeinfo(), [product](const RechargeInfo& bought) {
    return bought.rechargeid() == product && bought.totalcount() > 0;
  });
}

bool IsMet(Player& player, const game::FirstRechargePrototype& goal) {
  switch (goal.Id) {
    case 1:
      return player.Kept<Init>().totalrecharge() > 0;
    case 2:
      return HasBought(player, game::PlayerWarToken::Product);
    case 3:
      return HasBought(player, game::PlayerStoryPass::Product);
    case 4:
      return HasBought(player, game::PlayerStoryPass::Product) &&
             player.HasWon(std::span(goal.Param).subspan(1));
    default:
      return false;
  }
}

const Answer taken(game::GetActivityInfoCommand, &TellKept);

const Answer take(game::ReceiveFirstRechargeRewardCommand, [](Player& player, const auto& request,
                                                              auto& reply) {
  auto& presents = *player.Kept<ActivityInfoResponse>().mutable_firstrechargerewardid();
  const game::FirstRechargePrototype* goal = game::FirstRechargePrototypeDatas.Find(request.id());
  if (!goal || !IsMet(player, *goal)) throw Refusal(NotDone);
  if (std::ranges::count(presents, goal->Id) > 0) throw Refusal(AlreadyTaken);
  player.GiveRewards(goal->Reward, reply);
  presents.Add(goal->Id);
});

}  // namespace

}  // namespace server
