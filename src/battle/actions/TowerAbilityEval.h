#pragma once

#include "battle/sim/unit/UnitInstance.h"

namespace game {

class TowerAbilityEval {
 public:
  // From 0 to 1: how much the ability of a tower would bring right now. Each kind of tower has its own way to
  // tell; for others it is a matter of luck.
  static float ShouldFireTowerAbility(UnitInstance& tower);
};

}  // namespace game
