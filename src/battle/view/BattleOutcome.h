#pragma once

#include "protocol/MessageNames.h"

namespace game {

// What the server hears of the battle that has just ended. Whoever dealt the most damage comes first.
::BattleUpdate ReportBattle();

// The same, for the player's tasks.
void CountForTasks(const ::BattleUpdate& report, bool isWon);

}  // namespace game
