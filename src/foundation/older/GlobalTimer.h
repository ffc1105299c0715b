#pragma once

#include "engine/core/DateTime.h"
#include "engine/io/Json.h"

namespace game {

// Remembers the last reset of something that starts anew each day by the server's clock. The settings
// GlobalTimer choose the hour and the period. Its holder asks ShouldReset, then calls RollTimerForward.
class GlobalTimer {
 public:
  GlobalTimer() = default;
  explicit GlobalTimer(const engine::Json& saved);
  engine::Json ToJson() const;

  // False until the first RollTimerForward.
  bool IsEnabled() const { return m_TimeStamp.Ticks() != 0; }
  const engine::DateTime& TimeStampDateTimeUtc() const { return m_TimeStamp; }

  // In seconds, negative once the period is over.
  double TimeUntilReset() const;
  bool ShouldReset() const { return TimeUntilReset() <= 0; }
  // How much of the period has passed, from 0 to 1.
  float NormalizedTime() const;

  void RollTimerForward();
  // The latest reset that the server's clock has reached, or the first one. The interval is in seconds.
  static engine::DateTime PickTimeStampBeforeNow(double interval);

  // A cheat.
  void DEBUG_ZeroTimeStamp();

 private:
  engine::DateTime m_TimeStamp{0, engine::DateKind::Utc};
};

}  // namespace game
