/*
 * Maps a level to its place in the list: with three values, levels 0 and 1 read place 0 and level
 * 9 reads place 2.
 */
#include "data/LevelCurve.h"

namespace game {

float LevelCurve::Eval(int level) const {
  // Must come before the clamp, whose upper bound would be -1 for an empty list.
  if (Values.empty()) return 1;
  return Values[std::clamp(level - 1, 0, static_cast<int>(Values.size()) - 1)];
}

}  // namespace game
