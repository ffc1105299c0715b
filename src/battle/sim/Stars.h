#pragma once

class BattleEndRequest;

namespace game {

struct BattleId;

// What a tower must have left at the end for the star "unharmed", as a part of its life.
constexpr float UnharmedLife = 0.9f;
// How every screen tells what is left: less than 90 when the star is lost, and not 0 before the tower falls.
int LifeInPercent(float partOfLife);

// Who is new gets the star "in time", however long he takes.
bool HasTimeGoal(const BattleId& id);
const char* TimeGoalOf(const BattleId& id);  // a term

// 1 for each star that a victory has brought: for itself, unharmed, in time.
std::array<int, 3> StarsFor(const ::BattleEndRequest& victory);

}  // namespace game
