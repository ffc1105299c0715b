#pragma once

#include "aura.names.h"
#include "net/Command.h"
#include "relic.names.h"

namespace game {

// Another star for a relic, from its pieces …
extern const Command<UpgradeRelicLevelRequest, UpgradeRelicLevelResponse> UpgradeRelicLevelCommand;
// … and another level, from dust.
extern const Command<UpgradeRelicNewLevelRequest, UpgradeRelicNewLevelResponse> RelicStrengthCommand;
// Takes the levels of a suit back, and returns the dust.
// All relics of a suit need so many levels together before they can be taken back.
inline constexpr int LevelsForReset = 50;
extern const Command<ResetRelicLevelRequest, ResetRelicLevelResponse> RelicResetCommand;
extern const Command<UpgradeAuraLevelRequest, UpgradeAuraLevelResponse> AuraUpgradeCommand;

}  // namespace game
