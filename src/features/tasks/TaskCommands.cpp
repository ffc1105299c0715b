#include "features/tasks/TaskCommands.h"

#include "bounty.pb.h"
#include "features/tasks/PlayerBounty.h"
#include "features/tasks/PlayerTasks.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "task.pb.h"

namespace game {

const Command<Nothing, GetTaskInfoResponse> GetTaskInfoCommand("task.info", [](const auto& reply) {
  PlayerData& player = PlayerData::Get();
  player.Record<PlayerTasks>().Load(reply);
  player.InvokeOnPlayerDataChanged(PlayerDataKey::Task);
});
const Command<Nothing, HeroPromoteTaskResponse> GetPromoteTaskInfoCommand(
    "task.heroPromoteTask", [](const auto& reply) {
      PlayerData& player = PlayerData::Get();
      player.Record<PlayerTasks>().PromoteTasks.Load(reply.taskinfo());
      player.InvokeOnPlayerDataChanged(PlayerDataKey::Task);
    });
const Command<ReceiveMainTaskRewardRequest, ReceiveMainTaskRewardResponse> ReceiveMainTaskRewardCommand(
    "task.receiveMainTaskReward", [](const auto& request, const auto& reply) {
      PlayerData& player = PlayerData::Get();
      auto& tasks = player.Record<PlayerTasks>();
      tasks.MainTaskFinishedCount = reply.taskcount();
      if (reply.has_nexttask()) {
        tasks.Tasks.Remove(request.taskid());
        tasks.Tasks.Update(reply.nexttask());
      } else if (auto task = tasks.Tasks.Find(request.taskid())) {
        task->State = TaskState::Complete;
      }
      player.InvokeOnPlayerDataChanged(PlayerDataKey::Task);
      RewardManager::HandleRewardList(reply.reward());
    });
const Command<Nothing, BountyInfoResponse> GetBountyInfoCommand("bounty.info", [](const auto& reply) {
  PlayerData::Get().Record<PlayerBounty>().OnLoadBountyInfo(reply);
});

}  // namespace game
