#pragma once

#include <vector>

namespace game {

// Takes the levels of a suit of relics back, and returns their dust.
struct RelicReset {
  static constexpr int LevelsNeeded = 50;  // of all its relics together
  // Each time it gets dearer, until the last price stays.
  static std::vector<int> PriceAfter(int resets);
};

}  // namespace game
