/*
 * Defines the requests of both weeks and what their replies change. The info reply replaces the
 * first week's state, while a claim only marks what was taken and passes the rewards on to
 * RewardManager. The dialogs read these records, so they need no copy of their own.
 */
#include "features/sevendays/SevenDayCommands.h"

#include "activity_list.pb.h"
#include "features/sevendays/PlayerSevenDayTasks.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "weekly.pb.h"

namespace game {

const Command<Nothing, WeeklyTaskInfo> SevenDayInfoCommand("weekly.taskInfo", [](const auto& reply) {
  PlayerData::Get().Record<PlayerSevenDayTasks>().UpdateData(reply);
});

const Command<ReceiveWeeklyRewardRequest, ReceiveWeeklyRewardResponse> ReceiveWeeklyRewardCommand(
    "weekly.receiveTaskReward", [](const auto& request, const auto& reply) {
      // The row's id comes from the request, as the reply is used only for the rewards.
      PlayerData::Get().Record<PlayerSevenDayTasks>().Taken.insert(request.id());
      RewardManager::HandleRewardList(reply.reward());
    });

const Command<ReceiveBoxRewardRequest, ReceiveBoxRewardResponse> ReceiveBoxRewardCommand(
    "weekly.receiveBoxReward", [](const auto& reply) {
      // A flag is enough here, since a week has one box, so the request is not needed.
      PlayerData::Get().Record<PlayerSevenDayTasks>().IsBoxReward = true;
      RewardManager::HandleRewardList(reply.reward());
    });

const Command<ReceiveActivityWeeklyRewardRequest, ReceiveActivityWeeklyRewardResponse>
    ReceiveActivityWeeklyRewardCommand("activity_list.receiveWeekTaskReward", [](const auto& request,
                                                                                 const auto& reply) {
      PlayerData::Get().Record<PlayerSevenDayActivity>().Taken.insert(request.id());
      RewardManager::HandleRewardList(reply.reward());
    });

}  // namespace game
