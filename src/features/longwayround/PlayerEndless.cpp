#include "features/longwayround/PlayerEndless.h"

#include "endless.pb.h"
#include "features/longwayround/EndLessModePrototype.h"
#include "model/DailyReset.h"
#include "model/FeatureFetch.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "model/UnLockManager.h"
#include "rank.pb.h"
#include "settings/SettingUtil.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

PlayerEndless& LongWay() {
  return PlayerData::Get().Record<PlayerEndless>();
}

const FeatureFetch today(
    FunctionType::ENDLESS, [] { GetEndLessInfoCommand.Fetch(); }, FeatureFetch::AtLoginAndEachDay);

// Until the player has looked, once in each run and each day.
const RedPointCondition battlesLeft(RedPointFunctionBranch::IsHasEndlessActivityDataCount, [] {
  const auto& today = LongWay().EndLessActivityData;
  return today && UnLockManager::IsFunctionOpen(FunctionType::ENDLESS) && today->battlecount() == 0 &&
         SettingUtil::GetIsFirstEndlessActivityDataCount() == 1;
});
const LoginStep firstLook(LoginStep::FirstLogin, [](PlayerData&, const ::Init&) {
  SettingUtil::SetIsFirstEndlessActivityDataCount(1);
});
const DailyReset newDay([] { SettingUtil::SetIsFirstEndlessActivityDataCount(1); });

}  // namespace

const Command<Nothing, EndlessInfo> GetEndLessInfoCommand("endless.info", [](const auto& reply) {
  LongWay().EndLessActivityData = std::make_shared<::EndlessInfo>(reply);
});
const Command<EndlessRewardRequest, EndlessRewardResponse> GetEndlessRewardCommand(
    "endless.getReward", [](const auto& reply) {
      RewardManager::HandleRewardList(reply.rewardlist());
      LongWay().EndLessActivityData = std::make_shared<::EndlessInfo>(reply.info());
    });

int PlayerEndless::EndlessBattlesADay() {
  return EndLessModeDatas[1].BattleLimit;
}

bool PlayerEndless::IsSweepWorthIt(const ::EndlessInfo& today) {
  return today.weekmaxscore() > today.maxscore();
}

::RankType PlayerEndless::RankingOf(const ::EndlessInfo& today) {
  constexpr int lastGroup = 6;
  const int group = today.endlessareaid();
  return group == lastGroup ? ::ENDLESS_LEVEL6 : static_cast<::RankType>(::ENDLESS_LEVEL + group - 1);
}

int PlayerEndless::EndlessBattlesLeft() const {
  return EndLessActivityData ? std::max(EndlessBattlesADay() - EndLessActivityData->battlecount(), 0) : 0;
}

}  // namespace game
