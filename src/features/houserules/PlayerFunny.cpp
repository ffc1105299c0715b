/*
 * Keeps the server's account of the player's house rule and answers questions about it. A fetch at
 * login and each day replaces the whole account, while the two task commands replace single wishes
 * within it. The red points are worked out from the same record, so it may still be null when they
 * ask, and then nothing is marked.
 */
#include "features/houserules/PlayerFunny.h"

#include "features/houserules/FunnyChallengePrototype.h"
#include "funny.pb.h"
#include "model/FeatureFetch.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "model/UnLockManager.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

PlayerFunny& Rules() {
  return PlayerData::Get().Record<PlayerFunny>();
}

const FeatureFetch today(
    FunctionType::LOCKED_POWER, [] { GetFunnyInfoCommand.Fetch(); }, FeatureFetch::AtLoginAndEachDay);

const RedPointCondition battlesLeft(RedPointFunctionBranch::IsHasFunnyActivityDataCount, [] {
  return UnLockManager::IsFunctionOpen(FunctionType::LOCKED_POWER) && Rules().FunnyBattlesLeft() > 0;
});

// Of what the server gives by itself, some comes only with the next battle.
const RedPointCondition reward(RedPointFunctionBranch::IsHasFunnyBattleReward, [] {
  const auto& today = Rules().FunnyActivityData;
  // The first test allows the usual gap of one: with curlevel 2 and rewardlevel 1 nothing is due,
  // but with curlevel 3 and rewardlevel 1 a level's reward is.
  return today && (today->rewardlevel() + 1 < today->curlevel() ||
                   (!today->isreceiveparticipate() && today->battlecount() > 0) ||
                   (!today->isreceivewinreward() && today->wincount() > 0));
});

}  // namespace

const Command<Nothing, FunnyInfoResponse> GetFunnyInfoCommand("funny.info", [](const auto& reply) {
  Rules().FunnyActivityData = std::make_shared<::FunnyInfoResponse>(reply);
});
const Command<ResetFunnyTaskRequest, ResetFunnyTaskResponse> ReSetFunnyTaskCommand(
    "funny.resetTask", [](const auto& reply) { Rules().UpdateFunnyTask(reply.task()); });
const Command<ReceiveFunnyTaskRewardRequest, ReceiveFunnyTaskRewardResponse> ReceiveFunnyTaskCommand(
    "funny.receiveTaskReward", [](const auto& reply) {
      RewardManager::HandleRewardList(reply.rewardlist());
      Rules().UpdateFunnyTask(reply.task());
    });

int PlayerFunny::FunnyBattlesLeft() const {
  return FunnyActivityData ? BattlesLeftOf(*FunnyActivityData) : 0;
}

int PlayerFunny::BattlesLeftOf(const ::FunnyInfoResponse& today) {
  return std::max(FunnyChallengeDatas[today.funnyid()].BattleCount - today.battlecount(), 0);
}

// A victory after midnight counts as one of today, but its battle began the day before.
int PlayerFunny::DefeatsOf(const ::FunnyInfoResponse& today) {
  // Such a victory leaves 0 battles and 1 win, a difference of -1, which becomes 0 defeats.
  return std::max(today.battlecount() - today.wincount(), 0);
}

bool PlayerFunny::IsFunnyLevelPaid(int level) const {
  // With curlevel 1 and rewardlevel 3, levels 1 to 3 are paid although they have to be won again,
  // and level 4 is not.
  return FunnyActivityData &&
         (level < FunnyActivityData->curlevel() || level <= FunnyActivityData->rewardlevel());
}

void PlayerFunny::UpdateFunnyTask(const ::FunnyTaskInfo& task) {
  if (!FunnyActivityData) return;
  // The place identifies a wish, because a swap changes its task id. An index that is not in the
  // list changes nothing.
  for (::FunnyTaskInfo& known : *FunnyActivityData->mutable_funnytask())
    if (known.taskindex() == task.taskindex()) known = task;
}

}  // namespace game
