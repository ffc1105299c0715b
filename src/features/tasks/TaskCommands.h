#pragma once

#include "net/Command.h"
#include "task.names.h"

namespace game {

// These two tell of the player's tasks, and of those for his heroes.
extern const Command<Nothing, GetTaskInfoResponse> GetTaskInfoCommand;
extern const Command<Nothing, HeroPromoteTaskResponse> GetPromoteTaskInfoCommand;
// Takes the reward of a main task that is done. The next one of its chain follows.
extern const Command<ReceiveMainTaskRewardRequest, ReceiveMainTaskRewardResponse>
    ReceiveMainTaskRewardCommand;
extern const Command<ReceiveDailyTaskRewardRequest, ReceiveDailyTaskRewardResponse>
    ReceiveDailyTaskRewardCommand;
// The reward for a number of daily tasks.
extern const Command<GetDailyTotalRewardRequest, GetDailyTotalRewardResponse> GetDailyTotalRewardCommand;
extern const Command<ReceiveTriggerTaskRewardRequest, ReceiveTriggerTaskRewardResponse>
    ReceiveTriggerTaskRewardCommand;
// All main tasks of a chapter are done: takes their reward, and begins those of the next one.
extern const Command<Nothing, ToNextChapterMainTaskResponse> ToNextChapterMainTaskCommand;

}  // namespace game
