#pragma once

#include "net/Command.h"
#include "relic.names.h"

namespace game {

// Another star for a relic, from its pieces.
extern const Command<UpgradeRelicLevelRequest, UpgradeRelicLevelResponse> UpgradeRelicLevelCommand;
// Another level for a relic, from dust.
extern const Command<UpgradeRelicNewLevelRequest, UpgradeRelicNewLevelResponse> RelicStrengthCommand;
// Takes the levels of a suit back, and returns the dust.
extern const Command<ResetRelicLevelRequest, ResetRelicLevelResponse> RelicResetCommand;
// All relics of the suit need so many levels together before.
inline constexpr int LevelsForReset = 50;

}  // namespace game
