#include "features/sevendays/SevenDayCommands.h"

#include "features/sevendays/PlayerSevenDayTasks.h"
#include "features/sevendays/SevenDayPrototype.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "weekly.pb.h"

namespace game {

const Command<Nothing, WeeklyTaskInfo> SevenDayInfoCommand("weekly.taskInfo", [](const auto& reply) {
  PlayerData::Get().Record<PlayerSevenDayTasks>().UpdateData(reply);
});

const Command<ReceiveWeeklyRewardRequest, ReceiveWeeklyRewardResponse> ReceiveWeeklyRewardCommand(
    "weekly.receiveTaskReward", [](const auto& request, const auto& reply) {
      const auto& week = PlayerData::Get().Record<PlayerSevenDayTasks>();
      if (auto task = week.SevenDayTasks.Find(SevenDayDatas[request.id()].TaskID))
        task->State = TaskState::Complete;
      RewardManager::HandleRewardList(reply.reward());
    });

const Command<ReceiveBoxRewardRequest, ReceiveBoxRewardResponse> ReceiveBoxRewardCommand(
    "weekly.receiveBoxReward", [](const auto& reply) {
      PlayerData::Get().Record<PlayerSevenDayTasks>().IsBoxReward = true;
      RewardManager::HandleRewardList(reply.reward());
    });

}  // namespace game
