#pragma once

#include "engine/core/Routine.h"

namespace game {

struct Simulation;

class BattleSimulationManager {
 public:
  // Shows the battles of a simulation, one after the other, and then ends the program. Who leaves one leaves
  // them all.
  static engine::Routine Watch(Simulation simulation);
};

}  // namespace game
