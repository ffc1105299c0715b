#pragma once

class ArenaBattleReport;
class ArenaRankInfo;

namespace game {

// Each leads to the screen before the battle. Where there is only pay to win, the player is asked first.
void Challenge(const ::ArenaRankInfo& rival);
void TakeRevenge(const ::ArenaBattleReport& lost);
// The battle for the next level; sometimes nobody stands in the way.
void Climb();

}  // namespace game
