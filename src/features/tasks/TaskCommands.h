#pragma once

#include "net/Command.h"

namespace game {

// These two tell of the player's tasks, and of those for his heroes.
extern const Command<Nothing, GetTaskInfoResponse> GetTaskInfoCommand;
extern const Command<Nothing, HeroPromoteTaskResponse> GetPromoteTaskInfoCommand;
// Takes the reward of a main task that is done. The next one of its chain follows.
extern const Command<ReceiveMainTaskRewardRequest, ReceiveMainTaskRewardResponse>
    ReceiveMainTaskRewardCommand;
// The bounty board.
extern const Command<Nothing, BountyInfoResponse> GetBountyInfoCommand;

}  // namespace game
