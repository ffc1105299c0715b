#pragma once

#include "rank.pb.h"
#include "server/Player.h"

namespace server {

// Who is how good at what, the best first. Whoever hasn't tried has no place.
RankInfoResponse RanksOf(Player& player, RankType type);

// Of the bands of a ranking, {3} for a place or {10, 50} in tenths of a percent, the first that holds the
// player's place; the number of bands when he has none.
size_t BandOf(Player& player, RankType type, const std::vector<std::vector<int>>& bands);

}  // namespace server
