#pragma once

#include "battle/actions/TargetingLogic.h"

namespace game {

ENUM(DistanceMethod, EdgeDistance, CenterDistance);

// Questions about units on the road, for those who choose among them.
class TargetingUtils {
 public:
  using Units = TargetingLogic::Units;

  static float Distance(const UnitInstance& from, const UnitInstance& to, DistanceMethod method) {
    return method == DistanceMethod::EdgeDistance ? from.EdgeDistanceTo(to) : from.DistanceTo(to);
  }
  // Whether it reaches into an area around a place.
  static bool IsUnitInRange(const UnitInstance& unit, float x, float range, DistanceMethod method) {
    return method == DistanceMethod::EdgeDistance ? unit.EdgeDistanceTo(x, range) <= 0
                                                  : unit.DistanceTo(x) <= range;
  }
  static bool IsUnitTargetable(const UnitInstance& unit) {
    return !unit.Buffs.HasBuff(BuffType::Nontargetable);
  }
  static bool IsUnitOnSide(const UnitInstance& origin, const UnitInstance& other, TargetingMethod side) {
    return side == TargetingMethod::EitherSideOfUnit ||
           other.InFrontOf(origin) == (side == TargetingMethod::InFrontOfUnit);
  }

  // By a number for each; the first one of equal ones. None for no units.
  static UnitInstance* FindLeast(const Units& units, engine::FunctionRef<float(const UnitInstance&)> number);
};

}  // namespace game
