#pragma once

#include "net/Command.h"

namespace game {

// The pass for the player's levels: he begins it for diamonds, and takes what belongs to a level.
extern const Command<Nothing, DiamondBattleLevelTokenResponse> BuyLevelPassCommand;
extern const Command<ReceiveBattleLevelTokenRewardRequest, ReceiveBattleLevelTokenRewardResponse>
    ReceiveLevelPassCommand;

}  // namespace game
