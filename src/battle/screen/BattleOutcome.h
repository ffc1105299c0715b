#pragma once

class BattleUpdate;

namespace game {

// What the server hears of the battle that has just ended. Whoever dealt the most damage comes first.
::BattleUpdate ReportBattle();

// What each card has done, for the log.
void LogStatistics(const ::BattleUpdate& report);

// The same, for the player's tasks.
void CountForTasks(const ::BattleUpdate& report, bool isWon);

}  // namespace game
