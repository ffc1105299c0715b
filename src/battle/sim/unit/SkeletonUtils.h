#pragma once

#include "battle/sim/unit/AnimationType.h"

namespace game {

class UnitInstance;

// From what a unit is asked to do to the animations of its model.
class SkeletonUtils {
 public:
  static const char* GetAnimName(AnimationType type);
  static bool IsLoopingAnimation(AnimationType type);
  // At the speed of the unit: it attacks and walks as fast as its numbers say. A model that has no such
  // animation goes on with the present one; to die it at least stands still.
  static void SetAnimByType(AnimationType type, UnitInstance* unit);
  static bool IsCurrentAnimation(AnimationType type, const UnitInstance& unit);
  // So often the animation tells of an event.
  static int CountEvents(AnimationType type, const UnitInstance& unit, const std::string& event);
};

}  // namespace game
