#include "features/relics/RelicCommands.h"

#include "model/PlayerData.h"
#include "model/RelicData.h"
#include "model/RelicSuitData.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"
#include "relic.pb.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

// The answers tell of stars and levels. Pieces come as rewards.
void Improve(const ::RelicInfo& message) {
  PlayerData& player = PlayerData::Get();
  auto relic = FindRelic(player.RelicSuitDic(), message);
  if (!relic) return;
  relic->UpdateRelicQuility(message);
  player.InvokeOnPlayerDataChanged(PlayerDataKey::Relic);
}

const RedPointCondition relicCanRise(RedPointFunctionBranch::HasRelicCanUpgrade, [] {
  for (const auto& [id, suit] : PlayerData::Get().RelicSuitDic())
    if (suit->CanEvolution()) return true;
  return false;
});

}  // namespace

const Command<UpgradeRelicLevelRequest, UpgradeRelicLevelResponse> UpgradeRelicLevelCommand(
    "relic.upgradeLevel", [](const auto& request, const auto& reply) {
      PlayerData& player = PlayerData::Get();
      Improve(reply.relicinfo());
      player.OnUpdateRelicSuitDataCount();
      player.OnUpdateTaskCount({ETaskType::RelicStar, 1, request.suitid(), request.sequence()});
      player.OnUpdateTaskCount({ETaskType::RelicRaceTotalStar, 1, request.suitid()});
    });

const Command<UpgradeRelicNewLevelRequest, UpgradeRelicNewLevelResponse> RelicStrengthCommand(
    "relic.upgradeNewLevel", [](const auto& request, const auto& reply) {
      PlayerData& player = PlayerData::Get();
      Improve(reply.relicinfo());
      player.OnUpdateRelicSuitDataCount();
      player.OnUpdateTaskCount({ETaskType::RelicRaceTotalLevel, 1, request.suitid()});
    });

const Command<ResetRelicLevelRequest, ResetRelicLevelResponse> RelicResetCommand(
    "relic.reduction", [](const auto& reply) {
      PlayerData& player = PlayerData::Get();
      for (const ::RelicInfo& relic : reply.relicinfo()) Improve(relic);
      player.RelicResetCount = reply.resetcount();
      RewardManager::HandleRewardList(reply.rewardlist());
    });

}  // namespace game
