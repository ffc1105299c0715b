#include "features/challenges/ModeCommands.h"

#include "boss.pb.h"
#include "camp.pb.h"
#include "dailyStory.pb.h"
#include "endless.pb.h"
#include "features/challenges/PlayerModes.h"
#include "funny.pb.h"
#include "model/DailyReset.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "model/UnLockManager.h"
#include "rank.pb.h"
#include "tower.pb.h"

namespace game {

static PlayerModes& Modes() {
  return PlayerData::Get().Record<PlayerModes>();
}

const Command<Nothing, BossInfoResponse> GetBossInfoCommand("boss.info", [](const auto& reply) {
  Modes().BossActivityData = std::make_shared<::BossInfoResponse>(reply);
});
const Command<ReceiveBossLevelRewardRequest, ReceiveBossLevelRewardResponse> ReceiveBossLevelRewardCommand(
    "boss.receiveLevelReward", [](const auto& reply) {
      RewardManager::HandleRewardList(reply.rewardlist());
      Modes().BossActivityData = std::make_shared<::BossInfoResponse>(reply.bossinfo());
    });
const Command<Nothing, GetDailyStoryInfoResponse> GetDailyStoryInfoCommand(
    "daily.info", [](const auto& reply) { Modes().LoadDailyStoryInfo(reply); });
const Command<Nothing, FunnyInfoResponse> GetFunnyInfoCommand("funny.info", [](const auto& reply) {
  Modes().FunnyActivityData = std::make_shared<::FunnyInfoResponse>(reply);
});
const Command<Nothing, EndlessInfo> GetEndLessInfoCommand("endless.info", [](const auto& reply) {
  Modes().EndLessActivityData = std::make_shared<::EndlessInfo>(reply);
});
const Command<EndlessRewardRequest, EndlessRewardResponse> GetEndlessRewardCommand(
    "endless.getReward", [](const auto& reply) {
      RewardManager::HandleRewardList(reply.rewardlist());
      Modes().EndLessActivityData = std::make_shared<::EndlessInfo>(reply.info());
    });
const Command<ResetFunnyTaskRequest, ResetFunnyTaskResponse> ReSetFunnyTaskCommand(
    "funny.resetTask", [](const auto& reply) {
      PlayerData::Get().SpendPlayerRes(reply.costlist());
      Modes().UpdateFunnyTask(reply.task());
    });
const Command<ReceiveFunnyTaskRewardRequest, ReceiveFunnyTaskRewardResponse> ReceiveFunnyTaskCommand(
    "funny.receiveTaskReward", [](const auto& reply) {
      RewardManager::HandleRewardList(reply.rewardlist());
      Modes().UpdateFunnyTask(reply.task());
    });
const Command<Nothing, TowerInfoResponse> TowerInfoCommand("tower.info", [](const auto& reply) {
  Modes().TowerActivityData = std::make_shared<::TowerInfoResponse>(reply);
  if (reply.level() >= PlayerModes::FloorThatOpensTheCamps()) CampInfoCommand.Fetch();
});
const Command<ReceiveTowerLevelRewardRequest, ReceiveTowerLevelRewardResponse> ReceiveTowerLevelRewardCommand(
    "tower.receiveLevelReward", [](const auto& request, const auto& reply) {
      RewardManager::HandleRewardList(reply.rewardlist());
      Modes().OnUpdateTowerDataReceiveId(request.index());
    });
const Command<Nothing, CampInfoResponse> CampInfoCommand("camp.info", [](const auto& reply) {
  Modes().CampActivityData = std::make_shared<::CampInfoResponse>(reply);
  Modes().UpdateCampInfo(reply.campinfo());
});
const Command<ReceiveCampLevelRewardRequest, ReceiveCampLevelRewardResponse> ReceiveCampLevelRewardCommand(
    "camp.receiveLevelReward",
    [](const auto& reply) { RewardManager::HandleRewardList(reply.rewardlist()); });

const Command<RankInfoRequest, RankInfoResponse> GetRankInfoCommand("rank.info");

static void FetchModes() {
  if (UnLockManager::IsFunctionOpen(FunctionType::BOSS)) GetBossInfoCommand.Fetch();
  if (UnLockManager::IsFunctionOpen(FunctionType::DAILY_PVE)) GetDailyStoryInfoCommand.Fetch();
  if (UnLockManager::IsFunctionOpen(FunctionType::LOCKED_POWER)) GetFunnyInfoCommand.Fetch();
  if (UnLockManager::IsFunctionOpen(FunctionType::ENDLESS)) GetEndLessInfoCommand.Fetch();
  if (UnLockManager::IsFunctionOpen(FunctionType::TOWER)) TowerInfoCommand.Fetch();
}
const LoginStep login(LoginStep::LoggedIn, [](PlayerData&, const ::Init&) { FetchModes(); });
const DailyReset newDay(&FetchModes);

}  // namespace game
