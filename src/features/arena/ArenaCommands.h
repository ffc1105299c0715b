#pragma once

#include "arena.names.h"
#include "net/Command.h"

namespace game {

// How the player stands, and who is near him; on request, with all rewards since the last time.
extern const Command<ArenaInfoRequest, ArenaInfoResponse> GetArenaInfoCommand;
extern const Command<Nothing, ArenaAreaKingInfo> GetArenaAreaKingInfoCommand;
extern const Command<Nothing, ArenaBattleReportResponse> GetArenaBattleReportCommand;
// The squad that defends somebody's place.
extern const Command<LookPlayerBattleInfoRequest, LookPlayerBattleInfoResponse> LookPlayerBattleInfoCommand;
extern const Command<SetArenaDefensiveFormationRequest> SetArenaDefensiveFormationCommand;
// Who has to be beaten for the next level; or the player is there already.
extern const Command<Nothing, ArenaUpgradeLevelResponse> ArenaUpgradeLevelCommand;
// For having come so far, if the server still keeps it.
extern const Command<Nothing, ReceiveFirstArenaLevelRewardResponse> ReceiveFirstArenaLevelRewardCommand;

}  // namespace game
