#pragma once

#include "net/Command.h"

namespace game {

// Takes a reward for time spent in the game.
extern const Command<GetOnlineRewardRequest, GetOnlineRewardResponse> GetOnlineRewardCommand;
void TakeOnlineReward(int id);

}  // namespace game
