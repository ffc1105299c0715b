#pragma once

#include "battleToken.names.h"
#include "net/Command.h"

namespace game {

// The pass for the player's levels: he begins it for diamonds, and takes what belongs to a level.
extern const Command<Nothing, DiamondBattleLevelTokenResponse> BuyLevelPassCommand;
extern const Command<ReceiveBattleLevelTokenRewardRequest, ReceiveBattleLevelTokenRewardResponse>
    ReceiveLevelPassCommand;

// The pass for the stages of the story.
extern const Command<Nothing, StoryBattleTokenInfo> StoryPassInfoCommand;
extern const Command<ReceiveBattleStoryTokenRewardRequest, ReceiveBattleStoryTokenRewardResponse>
    ReceiveStoryPassRewardCommand;

// The pass of the season: what belongs to a level, and what its second row has brought once it is paid for.
extern const Command<ReceiveBattleTokenRewardRequest, ReceiveBattleTokenRewardResponse>
    WarTokenReceiveRewardCommand;
extern const Command<Nothing, RechargeBattleTokenResponse> WarTokenRechargeCommand;

// What the second rows of the other two passes have brought. Today the payment itself begins them, and nobody
// asks.
extern const Command<Nothing, RechargeBattleLevelTokenResponse> LevelPassRechargeCommand;
extern const Command<Nothing, RechargeBattleStoryTokenResponse> StoryPassRechargeCommand;

}  // namespace game
