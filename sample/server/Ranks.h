#pragma once

#include "rank.pb.h"
#include "server/Player.h"

namespace server {

// Where the player stands. Who hasn't tried has rank 0.
RankInfo PlaceOf(Player& player, RankType type);
// Whether a band of a ranking, {3} for one place or {10, 50} in tenths of a percent, reaches down to a place:
//   const auto* prize = Prizes.FindFirst([&](const auto& row) { return Holds(row.RankPercent, place); });
bool Holds(const std::vector<int>& band, const RankInfo& place);

}  // namespace server
