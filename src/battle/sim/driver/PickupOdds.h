#pragma once

#include <array>

#include "battle/sim/driver/PickupType.h"

namespace game {

// How likely a fallen unit is to leave each kind of thing. Only content that drops more asks for it: in the
// story, the splinters follow the chance in the rows of their cards.
class PickupOdds {
 public:
  // Draws a PickupType by the shares in the settings, which differ for battles against players; -1 for
  // nothing.
  static int PickPickupType(bool isPvP);
  // From the easiest battle, 0, to the hardest, 1.
  static float CalcDifficultyScalar(PickupType type, float difficulty);

  // After a drop of a type the next one is impossible for a while, then becomes as likely as before: a factor
  // from 0 to 1.
  void ResetTimers();
  void ResetTimer(PickupType type);
  float ElapsedTimeForType(PickupType type) const;
  float CalcTimeScalar(PickupType type) const;

 private:
  std::array<double, 11> m_StartTimes{};  // by type
};

}  // namespace game
