/*
 * Keeps the player's state in the story pass, where just one stage of the pass is present at a
 * time. Each login and each info reply replace the stage, its end time and the taken steps
 * together. The steps to show, the prize states and the red point are worked out from these on
 * each call.
 */
#include "features/passes/PlayerStoryPass.h"

#include "battleToken.pb.h"
#include "features/passes/PassCommands.h"
#include "features/passes/StoryPassPrototype.h"
#include "features/shop/Recharge.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "ui/RedPointSystem.h"
#include "ui/RewardTrack.h"

namespace game {

namespace {

const LoginStep pass(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  player.Record<PlayerStoryPass>().Load(state.storybattletokeninfo());
});

// Marks the second row as bought at once, so that its price doesn't show again until the server's answer
// comes. The player waits for that, as the second row may begin with an earlier stage.
const DeliveryFollowUp secondRow({PlayerStoryPass::Product}, [] {
  // Only the flag changes here; stage and taken steps keep their old values until the reply loads
  // them.
  PlayerData::Get().Record<PlayerStoryPass>().IsRecharge = true;
  StoryPassInfoCommand.Send();
});

const RedPointCondition reward(RedPointFunctionBranch::HasStoryPassReward, [] {
  return UnLockManager::IsFunctionOpen(FunctionType::STORYPASS) &&
         PlayerData::Get().Record<PlayerStoryPass>().IsHasRewardCanGet();
});

}  // namespace

void PlayerStoryPass::Load(const ::StoryBattleTokenInfo& pass) {
  LoadRewards(pass);
  Stage = pass.stage();
  EndTime = pass.endtime();
}

// The order decides: having taken everything outranks having paid, and a player who has paid never
// sees OutOfTime. The end time matters only to those who can still buy.
StoryPassState PlayerStoryPass::MyStoryPassState() const {
  if (IsPlayerReceiveAll(std::ssize(Steps()))) return StoryPassState::ReceiveAll;
  if (IsRecharge) return StoryPassState::HasRecharge;
  return TimeUtils::IsAhead(EndTime) ? StoryPassState::CanBuy : StoryPassState::OutOfTime;
}

std::vector<const StoryPassPrototype*> PlayerStoryPass::Steps() const {
  // Searches the table on each call, so the result follows Stage without a stored list to renew.
  return StoryPassDatas.FindAll([this](const StoryPassPrototype& step) { return step.Stage == Stage; });
}

PrizeState PlayerStoryPass::GetRewardState(const StoryPassPrototype& step, bool isAdvance) const {
  // Two different stages are involved: requiredStage must be unlocked for the reward, while Stage
  // merely groups the steps.
  return StateOf(step.Id, UnLockManager::IsStageUnlock(step.requiredStage), isAdvance);
}

bool PlayerStoryPass::IsHasRewardCanGet() const {
  return std::ranges::any_of(Steps(), [this](const StoryPassPrototype* step) {
    return GetRewardState(*step, false) == PrizeState::Claimable ||
           GetRewardState(*step, true) == PrizeState::Claimable;
  });
}

}  // namespace game
