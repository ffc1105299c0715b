#pragma once

#include <cstdint>
#include <vector>

namespace game {

struct HeroData;
struct OfflineRewardPrototype;

// What the heroes aboard add to the toll.
struct CrewBonus {
  void Add(const HeroData& hero);

  float Gold = 0, Diamonds = 0;  // parts of what comes anyway
  float Time = 0;                // the part of the time that finds don't take
  int Finds = 0;                 // how much better they are, in thousandths
};

// What a round brings in so many seconds. The window shows it, and the server pays it. What was begun in the
// seconds that were paid before is completed in these.
struct TollYield {
  TollYield(const OfflineRewardPrototype& round, int seconds, const CrewBonus& crew, int secondsPaid = 0);

  int64_t Gold, Diamonds;
  int Finds;

  // Of a reward that comes again and again: what it brings each time.
  static int64_t CountOf(const std::vector<int>& reward);
};

}  // namespace game
