#pragma once

#include "net/Command.h"
#include "online.names.h"

namespace game {

class BaseItemCell;

// Takes a reward for time spent in the game. It flies from the cell that shows it to its counter.
extern const Command<GetOnlineRewardRequest, GetOnlineRewardResponse> GetOnlineRewardCommand;
void TakeOnlineReward(int id, BaseItemCell& cell);

}  // namespace game
