/*
 * Picks the unit with the smallest number in one walk, skipping empty references.
 */
#include "battle/actions/TargetingUtils.h"

namespace game {

UnitInstance* TargetingUtils::FindLeast(const Units& units,
                                        engine::FunctionRef<float(const UnitInstance&)> number) {
  UnitInstance* best = nullptr;
  float least = 0;
  for (const auto& unit : units) {
    if (!unit) continue;
    float value = number(*unit);
    // A null best lets the first unit in, whatever its number.
    if (best && value >= least) continue;
    best = unit;
    least = value;
  }
  return best;
}

}  // namespace game
