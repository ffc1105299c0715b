/*
 * Turns a purchase count into a price: with costs 10, 20, 30, index 1 gives 20 and index 7 gives
 * 30.
 */
#include "data/EscalatingCost.h"

namespace game {

int EscalatingCost::Eval(int index) const {
  if (index < 0 || Cost.empty()) return -1;
  return Cost[std::min(static_cast<size_t>(index), Cost.size() - 1)];
}

}  // namespace game
