#pragma once

#include "bounty.names.h"
#include "net/Command.h"

namespace game {

// The job board.
extern const Command<Nothing, BountyInfoResponse> GetBountyInfoCommand;
// Sends some cards on a job.
extern const Command<AcceptBountyTaskRequest, AcceptBountyTaskResponse> AcceptBountyTaskCommand;
// Has the cards back at once, for diamonds.
extern const Command<TaskSpeedUpRequest, TaskSpeedUpResponse> BountyTaskSpeedUpCommand;
// Takes what the cards have brought.
extern const Command<ReceiveBountyRewardRequest, ReceiveBountyRewardResponse> ReceiveBountyRewardCommand;
// Other jobs in the place of those that nobody has gone on.
extern const Command<Nothing, BountyRefreshTaskResponse> RefreshBountyTaskCommand;

}  // namespace game
