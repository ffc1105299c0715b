#pragma once

#include <vector>

class BattleEndRequest;
class BattleUpdate;

namespace game {

enum class BattleType : int;
struct TaskProgress;

// What the server hears of the battle that has just ended. Whoever dealt the most damage comes first.
::BattleUpdate ReportBattle();
::BattleEndRequest ReportEnd(bool isWon, const ::BattleUpdate& statistics);
// What it hears when the player has left the battle before its end: it is lost, and there is nothing to tell.
::BattleEndRequest ReportLeft();

// What each card has done, for the log.
void LogStatistics(const ::BattleUpdate& report);

// What the battle has done for the player's tasks.
std::vector<TaskProgress> ProgressBy(const ::BattleUpdate& report, BattleType type, bool isWon);

}  // namespace game
