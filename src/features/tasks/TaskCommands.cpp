#include "features/tasks/TaskCommands.h"

#include "bounty.pb.h"
#include "features/tasks/PlayerBounty.h"
#include "features/tasks/PlayerTasks.h"
#include "model/PlayerData.h"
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
const Command<Nothing, BountyInfoResponse> GetBountyInfoCommand("bounty.info", [](const auto& reply) {
  PlayerData::Get().Record<PlayerBounty>().OnLoadBountyInfo(reply);
});

}  // namespace game
