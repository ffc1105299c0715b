/*
 * Connects the bounty commands with the PlayerBounty record. The info reply loads the whole board,
 * a refresh hands it the new tasks, and accepting or speeding up updates the one task that the
 * reply contains. Taking a reward also advances the player's other tasks and hands over the goods.
 */
#include "features/jobs/BountyCommands.h"

#include "bounty.pb.h"
#include "features/jobs/PlayerBounty.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"

namespace game {

static PlayerBounty& Board() {
  return PlayerData::Get().Record<PlayerBounty>();
}

const Command<Nothing, BountyInfoResponse> GetBountyInfoCommand("bounty.info", [](const auto& reply) {
  Board().OnLoadBountyInfo(reply);
});
const Command<AcceptBountyTaskRequest, AcceptBountyTaskResponse> AcceptBountyTaskCommand(
    "bounty.acceptTask", [](const auto& reply) { Board().OnUpdateBountyData(reply.info()); });
const Command<TaskSpeedUpRequest, TaskSpeedUpResponse> BountyTaskSpeedUpCommand(
    "bounty.speedUp", [](const auto& reply) { Board().OnUpdateBountyData(reply.task()); },
    {.Costs = Payment::CountsForNoTask});
const Command<ReceiveBountyRewardRequest, ReceiveBountyRewardResponse> ReceiveBountyRewardCommand(
    "bounty.receiveReward", [](const auto& request, const auto& reply) {
      // The uuid comes from the request, which says which bounty was paid.
      Board().OnReceived(reply, request.uuid());
      // A bounty counts as finished for other tasks when its reward is taken, not when its time
      // runs out.
      PlayerData::Get().OnUpdateTaskCount({ETaskType::FinishedBountyTask});
      RewardManager::HandleRewardList(reply.rewardlist());
    });
const Command<Nothing, BountyRefreshTaskResponse> RefreshBountyTaskCommand(
    "bounty.refreshTask", [](const auto& reply) { Board().OnRefreshBountyData(reply.task()); },
    {.Costs = Payment::CountsForNoTask});

}  // namespace game
