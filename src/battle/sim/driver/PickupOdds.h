#pragma once

#include <array>

#include "battle/sim/driver/PickupType.h"

namespace game {

// How likely a fallen unit is to leave each kind of thing. Enemies of the story leave splinters by the chance
// of their cards alone; whoever wants to drop more asks here.
class PickupOdds {
 public:
  // In the proportions that the settings have for battles against players and for others; -1 when they want
  // nothing.
  static int PickPickupType(bool isPvP);
  // From the easiest battle, 0, to the hardest, 1.
  static float CalcDifficultyScalar(PickupType type, float difficulty);

  // Who has left something makes the next one less likely: for a while it is impossible, and then it becomes
  // usual again, from 0 to 1.
  void ResetTimers();
  void ResetTimer(PickupType type);
  float ElapsedTimeForType(PickupType type) const;
  float CalcTimeScalar(PickupType type) const;

 private:
  std::array<double, 11> m_StartTimes{};  // by type
};

}  // namespace game
