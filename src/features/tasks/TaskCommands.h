#pragma once

#include "net/Command.h"

namespace game {

// These two tell of the player's tasks, and of those for his heroes.
extern const Command<Nothing, GetTaskInfoResponse> GetTaskInfoCommand;
extern const Command<Nothing, HeroPromoteTaskResponse> GetPromoteTaskInfoCommand;
// The bounty board.
extern const Command<Nothing, BountyInfoResponse> GetBountyInfoCommand;

}  // namespace game
