/*
 * Pairs each relic and aura request with the changes its reply makes on the client. Relic replies
 * go into PlayerData, the aura reply into its PlayerAuras record. The two upgrades store the relic
 * first, then recount the suits and report task progress. Costs and new states are taken from the
 * reply, while the suit and sequence for the tasks come from the request.
 */
#include "features/cardup/RelicCommands.h"

#include "aura.pb.h"
#include "features/cardup/PlayerAuras.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"
#include "relic.pb.h"

namespace game {

const Command<UpgradeRelicLevelRequest, UpgradeRelicLevelResponse> UpgradeRelicLevelCommand(
    "relic.upgradeLevel", [](const auto& request, const auto& reply) {
      PlayerData& player = PlayerData::Get();
      player.UpdateRelic(reply.relicinfo());
      player.OnUpdateRelicSuitDataCount();
      // One new star is reported twice, as 1 for this relic by suit and sequence, and as 1 for the
      // suit as a whole.
      player.OnUpdateTaskCount({ETaskType::RelicStar, 1, request.suitid(), request.sequence()});
      player.OnUpdateTaskCount({ETaskType::RelicRaceTotalStar, 1, request.suitid()});
    });

const Command<UpgradeRelicNewLevelRequest, UpgradeRelicNewLevelResponse> RelicStrengthCommand(
    "relic.upgradeNewLevel", [](const auto& request, const auto& reply) {
      PlayerData& player = PlayerData::Get();
      player.SpendPlayerRes(reply.costlist());
      player.UpdateRelic(reply.relicinfo());
      player.OnUpdateRelicSuitDataCount();
      player.OnUpdateTaskCount({ETaskType::RelicRaceTotalLevel, 1, request.suitid()});
    });

const Command<ResetRelicLevelRequest, ResetRelicLevelResponse> RelicResetCommand(
    "relic.reduction", [](const auto& reply) {
      PlayerData& player = PlayerData::Get();
      player.SpendPlayerRes(reply.costlist());
      // A reset answers with a list of relics, where the upgrades answer with a single one.
      for (const ::RelicInfo& relic : reply.relicinfo()) player.UpdateRelic(relic);
      // The count is copied from the reply, not raised by one, so it can't drift from the
      // server's.
      player.RelicResetCount = reply.resetcount();
      RewardManager::HandleRewardList(reply.rewardlist());
    });

const Command<UpgradeAuraLevelRequest, UpgradeAuraLevelResponse> AuraUpgradeCommand(
    "aura.upgrade",
    [](const auto& reply) { PlayerData::Get().Record<PlayerAuras>().UpdateAuraData(reply.aurainfo()); });

}  // namespace game
