#pragma once

class BattleEndRequest;

namespace game {

// What a tower must have left at the end for the star "unharmed", as a part of its life.
constexpr float UnharmedLife = 0.9f;

// 1 for each star that a victory has brought: for itself, unharmed, in time.
std::array<int, 3> StarsFor(const ::BattleEndRequest& victory);

}  // namespace game
