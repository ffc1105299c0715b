#pragma once

#include "foundation/TimeUtils.h"
#include "rank.pb.h"
#include "server/Players.h"

namespace server {

// Where the player stands. Who hasn't tried has rank 0.
RankInfo PlaceOf(Player& player, RankType type);
// Whether a band of a ranking, {3} for one place or {10, 50} in tenths of a percent, reaches down to a place:
//   const auto* prize = Prizes.FindFirst([&](const auto& row) { return Holds(row.RankPercent, place); });
bool Holds(const std::vector<int>& band, const RankInfo& place);

// Everybody whose last day in a mode is over, once it is for the player; Info tells how long it lasts. The
// first one to come ends it for all, so that each is paid by the same list.
template <class Info>
std::vector<Player*> WhoseDayIsOver(Player& player) {
  const int64_t now = game::TimeUtils::GetTimeMS();
  if (now < player.Kept<Info>().nextresettime()) return {};
  std::vector<Player*> players;
  for (Player* one : player.Everybody.All()) {
    const int64_t end = one->Kept<Info>().nextresettime();
    // Whoever hasn't been there yet begins when he comes.
    if (one == &player || (end > 0 && end <= now)) players.push_back(one);
  }
  return players;
}

}  // namespace server
