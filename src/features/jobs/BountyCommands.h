#pragma once

#include "bounty.names.h"
#include "net/Command.h"

namespace game {

// The job board.
extern const Command<Nothing, BountyInfoResponse> GetBountyInfoCommand;
// Sends some cards on a job …
extern const Command<AcceptBountyTaskRequest, AcceptBountyTaskResponse> AcceptBountyTaskCommand;
// … has them back at once …
extern const Command<TaskSpeedUpRequest, TaskSpeedUpResponse> BountyTaskSpeedUpCommand;
// … and takes what they bring.
extern const Command<ReceiveBountyRewardRequest, ReceiveBountyRewardResponse> ReceiveBountyRewardCommand;
// Other jobs in the place of those that nobody has gone on.
extern const Command<Nothing, BountyRefreshTaskResponse> RefreshBountyTaskCommand;

}  // namespace game
