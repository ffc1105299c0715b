/*
 * Keeps the player's boss state in step with the server. It is fetched at login and each day, and
 * a reply replaces BossActivityData whole, so no field is ever patched here. The numbers derived
 * from it follow at once.
 */
#include "features/somebodylarge/PlayerBoss.h"

#include "boss.pb.h"
#include "data/SystemPrototype.h"
#include "features/somebodylarge/BossLevelPrototype.h"
#include "model/FeatureFetch.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "model/UnLockManager.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

PlayerBoss& Large() {
  return PlayerData::Get().Record<PlayerBoss>();
}

const FeatureFetch today(
    FunctionType::BOSS, [] { GetBossInfoCommand.Fetch(); }, FeatureFetch::AtLoginAndEachDay);

const RedPointCondition battlesLeft(RedPointFunctionBranch::IsHasBossActivityDataCount, [] {
  return UnLockManager::IsFunctionOpen(FunctionType::BOSS) && Large().BossBattlesLeft() > 0;
});

}  // namespace

const Command<Nothing, BossInfoResponse> GetBossInfoCommand("boss.info", [](const auto& reply) {
  Large().BossActivityData = std::make_shared<::BossInfoResponse>(reply);
});
const Command<ReceiveBossLevelRewardRequest, ReceiveBossLevelRewardResponse> ReceiveBossLevelRewardCommand(
    "boss.receiveLevelReward", [](const auto& reply) {
      RewardManager::HandleRewardList(reply.rewardlist());
      Large().BossActivityData = std::make_shared<::BossInfoResponse>(reply.bossinfo());
    });

int PlayerBoss::BossBattlesADay() {
  constexpr int row = 14;
  return SystemPara(row);
}

int PlayerBoss::BossBattlesLeft() const {
  // Until the server has told, this is 0, so the red point stays off and no battle can begin.
  // Three fought of two allowed also give 0, not -1.
  return BossActivityData ? std::max(BossBattlesADay() - BossActivityData->bosscount(), 0) : 0;
}

int PlayerBoss::NextBoss(const ::BossInfoResponse& today) {
  // With 20 sizes in the table, level 21 still means size 20.
  return std::min(today.level(), static_cast<int>(BossLevelDatas.Size()));
}

}  // namespace game
