#pragma once

#include <string>

#include "engine/core/DateTime.h"

namespace game {

// The device's and the server's clock, and count-down texts. Stamps are milliseconds since 1970 in UTC,
// unless a name or comment says seconds.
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
  // Milliseconds since the program started: real ones, or those of game time.
  static int GetTimeStampMS(bool isreal);

  // --- Stamps and dates ---
  static int64_t GetTimestampMS(const engine::DateTime& date);
  static engine::DateTime GetDateTimeByStamp(int64_t stamp);
  static engine::DateTime TurnToLocalTime(double stamp);
  // Seconds from 1970 to a date of the device's time zone.
  static int64_t GetUnixTimeInt(const engine::DateTime& localDate);
  // The server's time in so many days; with `zero` at the start of that day.
  static int64_t GetServerTimeStamp(int days, bool zero);
  // Whether a stamp falls on the server's present day in UTC.
  static bool IsOneDay(int64_t stamp);
  // Whole days between two dates, in whatever order.
  static int GetSubDays(const engine::DateTime& start, const engine::DateTime& end);

  // --- Time left ---
  // Whether the server's clock has not reached a stamp yet.
  static bool IsAhead(int64_t stamp) { return stamp > GetServerTimeMS(); }
  // Until a stamp, by the server's clock; negative once it has passed.
  static int64_t GetLeftTimeFromServer(int64_t stamp);
  // In seconds, never negative.
  static int GetLeftTime(int64_t lastSynTime, int totalLeftTime);
  // The part of a price for the hours that have begun.
  static int GetCostByTime(int totalCost, int totalTime, int leftTime);

  // --- Texts ---
  static std::string GetTimeByStamp(int64_t stamp, std::string_view format = "HH:mm:ss yy/MM/dd");
  static std::string GetTimeByStampYY(int64_t stamp);
  static std::string FormatTime(int seconds);                 // 25:01:01
  static std::string FormatTimeMS(int64_t milliseconds);      // the same
  static std::string FormatShotTime(int seconds);             // 62:05
  static std::string GetCountDownTime(int64_t milliseconds);  // 1d:1h:1m
};

}  // namespace game
