#pragma once

#include "battle/sim/army/ArmyInstance.h"
#include "engine/scene/Component.h"

namespace game {

// Tells the actions of a machine which army they command.
class ArmyReference : public engine::Component {
 public:
  engine::Pin<ArmyInstance> Army;
};

}  // namespace game
