#pragma once

#include "protocol/MessageNames.h"

namespace game {

// What the server hears of the battle that has just ended. Whoever dealt the most damage comes first.
::BattleUpdate ReportBattle();

// 1 for each star that a victory has brought: for itself, unharmed, in time.
std::array<int, 3> StarsFor(const ::BattleEndRequest& victory);

// What each card has done, for the log.
void LogStatistics(const ::BattleUpdate& report);

// The same, for the player's tasks.
void CountForTasks(const ::BattleUpdate& report, bool isWon);

}  // namespace game
