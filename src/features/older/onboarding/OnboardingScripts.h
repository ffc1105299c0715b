#pragma once

#include "features/older/onboarding/OnboardManager.h"

namespace game {

// All lessons that are scripted: steps in groups, each of which begins as a whole.
class OnboardingScripts {
 public:
  // What the player still needs at his level. Nobody calls it: see OnboardManager.
  static void RegisterOnboardingSteps();
  // For developers: the script of a step ("Go To Game"), or one by its class ("FirstGate"). False when there
  // is none.
  static bool Start(const std::string& name);
};

}  // namespace game
