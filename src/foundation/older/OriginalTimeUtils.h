#pragma once

#include <string>

#include "engine/core/DateTime.h"

namespace game {

// Pause and speed of the game, named timers, and times in seconds since 1970. New code takes TimeManager and
// TimeUtils.
class OriginalTimeUtils {
 public:
  static constexpr int64_t SECS_PER_MIN = 60;
  static constexpr int64_t SECS_PER_HOUR = 3600;
  static constexpr int64_t SECS_PER_DAY = 86400;

  // The game stands still until Resume, which also ends slow motion.
  static void Pause();
  static void Resume();
  static bool Paused();
  // A factor of the game's speed, besides those that others ask for (TimeManager).
  static float TimeK();
  static void SetTimeK(float timeMult);

  // By the server's clock.
  static int64_t CurrentUTCTimestamp();
  static int64_t ToUnixTimestamp(const engine::DateTime& date);
  static engine::DateTime FromUnixTimestamp(int64_t seconds);
  static engine::DateTime UTCUnixTimeStampToDateTime(int64_t seconds);
  static engine::DateTime UTCUnixTimeStampToLocalDateTime(int64_t milliseconds);
  // The latest moment, whole intervals (in seconds) after the start, that the server's clock has reached.
  static engine::DateTime PickTimeStampBeforeNow(const engine::DateTime& start, double interval);

  static std::string TimeStringShort(int64_t seconds);  // 1H 1M
  // "1 day 3 hours 5 minutes" in the older texts' wording. The minute that has begun counts.
  static std::string LocalizedRemainTime(engine::TimeSpan span, bool showDays, bool showHours,
                                         bool showMinutes);

  // Timers run in real time.
  static void StartTimer(const std::string& timerName, float seconds);
  static bool IsTimerRunning(const std::string& timerName);
};

}  // namespace game
