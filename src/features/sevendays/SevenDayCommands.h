#pragma once

#include "activity_list.names.h"
#include "net/Command.h"
#include "weekly.names.h"

namespace game {

// The tasks of the player's first week, their rewards, and the box for many of them.
extern const Command<Nothing, WeeklyTaskInfo> SevenDayInfoCommand;
extern const Command<ReceiveWeeklyRewardRequest, ReceiveWeeklyRewardResponse> ReceiveWeeklyRewardCommand;
extern const Command<ReceiveBoxRewardRequest, ReceiveBoxRewardResponse> ReceiveBoxRewardCommand;

// A reward of the week that is an event.
extern const Command<ReceiveActivityWeeklyRewardRequest, ReceiveActivityWeeklyRewardResponse>
    ReceiveActivityWeeklyRewardCommand;

}  // namespace game
