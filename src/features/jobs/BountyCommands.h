#pragma once

#include "net/Command.h"

namespace game {

// The bounty board.
extern const Command<Nothing, BountyInfoResponse> GetBountyInfoCommand;

}  // namespace game
