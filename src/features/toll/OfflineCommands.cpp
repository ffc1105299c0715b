/*
 * Sends the ship's orders and takes in the replies. The plain query only updates
 * PlayerOfflineReward; the other orders bring rewards together with the ship's new state, and
 * Enter handles both.
 */
#include "features/toll/OfflineCommands.h"
#include "auto.pb.h"
#include "features/toll/PlayerOfflineReward.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"

namespace game {

namespace {

void Enter(const ::RewardList& toll, const ::AutoInfo& ship) {
  // The rewards come first, so code that runs while they are handled still reads the ship's state
  // from before the reply.
  RewardManager::HandleRewardList(toll, {.TitleTips = "OFFLINE_REWARD"});
  PlayerData::Get().Record<PlayerOfflineReward>().OnUpdateOfflineInfo(ship);
}

}  // namespace

const Command<Nothing, AutoInfo> GetOfflineInfoCommand("auto.info", [](const auto& reply) {
  PlayerData::Get().Record<PlayerOfflineReward>().OnUpdateOfflineInfo(reply);
});

const Command<Nothing, GetAutoRewardRewardResponse> GetOfflineRewardRewardCommand(
    "auto.getReward", [](const auto& reply) { Enter(reply.rewardlist(), reply.autoinfo()); });

const Command<BattleshipFormationRequest, BattleshipFormationResponse> BattleshipFormationCommand(
    "auto.setHero", [](const auto& reply) { Enter(reply.rewardlist(), reply.battleshipinfo()); });

const Command<Nothing, NextChapterResponse> NextChapterCommand("auto.toNextChapter", [](const auto& reply) {
  Enter(reply.rewardlist(), reply.battleshipinfo());
});

// Alone among these orders it sets Costs, so that what is paid for the upgrade counts for no task.
const Command<Nothing, UpgradeShipLevelResponse> UpgradeShipLevelCommand(
    "auto.upgradeShipLevel", [](const auto& reply) { Enter(reply.rewardlist(), reply.battleshipinfo()); },
    {.Costs = Payment::CountsForNoTask});

}  // namespace game
