#pragma once

#include "battle/sim/unit/UnitInstance.h"

namespace game {

// Tells the actions of a machine whose they are. It lies on the body of a unit, and on each of its abilities.
class UnitReference : public engine::Component {
 public:
  engine::Ref<UnitInstance> ActingUnit;
  engine::Ref<UnitInstance> TargetUnit;  // of an ability: whom it is used on

  void CleanUp() { ActingUnit = TargetUnit = nullptr; }
};

}  // namespace game
