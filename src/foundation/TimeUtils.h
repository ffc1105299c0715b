#pragma once

#include <string>

#include "engine/core/DateTime.h"

namespace game {

// What time it is for the player and the server: new code asks here, but for how long something takes,
// engine::Clock. Stamps are milliseconds since 1970 in UTC, unless a name or comment says seconds.
class TimeUtils {
 public:
  // --- Clocks ---
  // The device's clock, in seconds and in milliseconds.
  static int64_t GetTime();
  static int64_t GetTimeMS();
  // The server's clock; the device's until the server has told its time.
  static int64_t GetServerTimeMS();
  static engine::DateTime GetServerDateTime();
  // The server has just told its time.
  static void SetServerTimeMS(int64_t stamp);
  static bool HasServerTime();

  // --- Stamps and dates ---
  static engine::DateTime GetDateTimeByStamp(int64_t stamp);
  static engine::DateTime TurnToLocalTime(double stamp);
  // The server's time in so many days; with `zero` at the start of that day.
  static int64_t GetServerTimeStamp(int days, bool zero);
  // Whether a stamp falls on the server's present day in UTC.
  static bool IsOneDay(int64_t stamp);

  // --- Time left ---
  // Whether the server's clock has not reached a stamp yet.
  static bool IsAhead(int64_t stamp) { return stamp > GetServerTimeMS(); }
  // Until a stamp, by the server's clock; negative once it has passed.
  static int64_t GetLeftTimeFromServer(int64_t stamp);

  // --- Texts ---
  static std::string GetTimeByStamp(int64_t stamp, std::string_view format = "HH:mm:ss yy/MM/dd");
  static std::string FormatTime(int seconds);      // 25:01:01
  static std::string FormatShotTime(int seconds);  // 62:05
};

}  // namespace game
