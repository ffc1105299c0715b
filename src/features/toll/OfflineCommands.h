/*
 * Lets other code send the ship's orders without having to deal with the replies.
 */
#pragma once

#include "auto.names.h"
#include "net/Command.h"

namespace game {

// The ship that collects the toll.
extern const Command<Nothing, AutoInfo> GetOfflineInfoCommand;
extern const Command<Nothing, GetAutoRewardRewardResponse> GetOfflineRewardRewardCommand;
// Has to name the whole crew, not only the hero who is new.
extern const Command<BattleshipFormationRequest, BattleshipFormationResponse> BattleshipFormationCommand;
extern const Command<Nothing, NextChapterResponse> NextChapterCommand;
extern const Command<Nothing, UpgradeShipLevelResponse> UpgradeShipLevelCommand;

}  // namespace game
