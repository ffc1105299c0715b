#include "features/thankyou/PlayerFirstRecharge.h"

#include "activity.pb.h"
#include "features/passes/PlayerStoryPass.h"
#include "features/passes/PlayerWarToken.h"
#include "features/shop/PlayerRecharges.h"
#include "features/thankyou/FirstRechargePrototype.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "model/UnLockManager.h"

namespace game {

namespace {

constexpr int PresentsOfStage = 2;

const LoginStep fetch(LoginStep::LoggedIn,
                      [](PlayerData&, const ::Init&) { GetActivityInfoCommand.Fetch(); });

const PlayerRecharges& Recharges() {
  return PlayerData::Get().Record<PlayerRecharges>();
}

bool HasBought(const PlayerRecharges& recharges, int product) {
  auto bought = recharges.GetRechargeDataById(product);
  return bought && bought->TotalBuyCount > 0;
}

// The goals of the second stage need a Travel Pass, so it opens only when that is on sale or bought.
bool IsSecondStageOpen() {
  const StoryPassState pass = PlayerData::Get().Record<PlayerStoryPass>().MyStoryPassState();
  return pass == StoryPassState::CanBuy || pass == StoryPassState::HasRecharge ||
         HasBought(Recharges(), PlayerStoryPass::Product);
}

}  // namespace

const Command<Nothing, ActivityInfoResponse> GetActivityInfoCommand(
    "activity.activityInfo", [](const auto& reply) {
      const auto& taken = reply.firstrechargerewardid();
      PlayerData::Get().Record<PlayerFirstRecharge>() = {true, {taken.begin(), taken.end()}};
    });

const Command<ReceiveFirstRechargeRewardRequest, ReceiveFirstRechargeRewardResponse>
    ReceiveFirstRechargeRewardCommand("activity.getFirstRechargeReward", [](const auto& request,
                                                                            const auto& reply) {
      RewardManager::HandleRewardList(reply.rewardlist());
      PlayerData::Get().Record<PlayerFirstRecharge>().RewardIds.push_back(request.id());
    });

int PlayerFirstRecharge::CurStage() const {
  return std::ssize(RewardIds) >= PresentsOfStage && IsSecondStageOpen() ? 2 : 1;
}

bool PlayerFirstRecharge::IsShow() const {
  return IsLoaded && std::ssize(RewardIds) < PresentsOfStage * (IsSecondStageOpen() ? 2 : 1);
}

PrizeState PlayerFirstRecharge::StateOf(const FirstRechargePrototype& goal) const {
  if (std::ranges::count(RewardIds, goal.Id) > 0) return PrizeState::Claimed;
  const bool hasWonStage = UnLockManager::IsStageUnlock(goal.StageToWin());
  return IsMet(goal, Recharges(), hasWonStage) ? PrizeState::Claimable : PrizeState::Locked;
}

bool PlayerFirstRecharge::IsMet(const FirstRechargePrototype& goal, const PlayerRecharges& bought,
                                bool hasWonStage) {
  switch (goal.Id) {
    case 1:
      return bought.TotalRecharge > 0;
    case 2:
      return HasBought(bought, PlayerWarToken::Product);
    case 3:
      return HasBought(bought, PlayerStoryPass::Product);
    case 4:
      return HasBought(bought, PlayerStoryPass::Product) && hasWonStage;
    default:
      return false;
  }
}

bool PlayerFirstRecharge::HasPresent() const {
  return std::ranges::any_of(
      GetFirstRechargeDataListByStage(CurStage()),
      [this](const FirstRechargePrototype* goal) { return StateOf(*goal) == PrizeState::Claimable; });
}

}  // namespace game
