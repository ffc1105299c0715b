/*
 * Tells the time by the server: its last stamp plus what the monotonic clock has counted since, or
 * the device's clock before there is a stamp. The present day and the time left are taken from
 * GetServerTimeMS, so a new stamp corrects them at once.
 */
#include "foundation/TimeUtils.h"

#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/core/Static.h"

namespace game {

using engine::DateTime;
using engine::TimeSpan;

namespace {

// The server's stamp, and what the monotonic clock showed when it came: a change of the device's clock does
// not matter then.
struct ServerClock {
  int64_t Stamp = 0;
  // In nanoseconds, while the stamp is in milliseconds.
  int64_t SetAt = 0;
};
engine::Static<ServerClock> serverClock;

}  // namespace

// --- Clocks ---

int64_t TimeUtils::GetTime() {
  return GetTimeMS() / 1000;
}

int64_t TimeUtils::GetTimeMS() {
  return engine::Clock::WallTime() / 1'000'000;
}

int64_t TimeUtils::GetServerTimeMS() {
  if (!HasServerTime()) return GetTimeMS();
  // A stamp of 1000 and 250'000'000 ns since then give 1250.
  return serverClock->Stamp + (engine::Clock::Monotonic() - serverClock->SetAt) / 1'000'000;
}

DateTime TimeUtils::GetServerDateTime() {
  return GetDateTimeByStamp(GetServerTimeMS());
}

void TimeUtils::SetServerTimeMS(int64_t stamp) {
  *serverClock = {stamp, engine::Clock::Monotonic()};
}

// A stamp of 0 or less counts as none.
bool TimeUtils::HasServerTime() {
  return serverClock->Stamp > 0;
}

// --- Stamps and dates ---

DateTime TimeUtils::GetDateTimeByStamp(int64_t stamp) {
  return DateTime::FromUnixMilliseconds(stamp);
}

// Takes milliseconds; the 0 seconds are just the starting point in 1970. Unlike
// GetDateTimeByStamp, the result is local time.
DateTime TimeUtils::TurnToLocalTime(double stamp) {
  return DateTime::FromUnixSeconds(0).AddMilliseconds(stamp).ToLocal();
}

// The days are added before the time of day is cut off: at 15:00, one day with `zero` gives the
// coming midnight. Negative days go back.
int64_t TimeUtils::GetServerTimeStamp(int days, bool zero) {
  DateTime date = GetServerDateTime().AddDays(days);
  return (zero ? date.Date() : date).UnixMilliseconds();
}

bool TimeUtils::IsOneDay(int64_t stamp) {
  return GetDateTimeByStamp(stamp).Date() == GetServerDateTime().Date();
}

// --- Time left ---

int64_t TimeUtils::GetLeftTimeFromServer(int64_t stamp) {
  return stamp - GetServerTimeMS();
}

// --- Texts ---

std::string TimeUtils::GetTimeByStamp(int64_t stamp, std::string_view format) {
  return GetDateTimeByStamp(stamp).ToText(format);
}

// Hours run on past 24: 90061 seconds give "25:01:01".
std::string TimeUtils::FormatTime(int seconds) {
  return engine::Format("{0:00}:{1:00}:{2:00}", seconds / 3600, seconds % 3600 / 60, seconds % 60);
}

// Minutes run on past 60: 3725 seconds give "62:05".
std::string TimeUtils::FormatShotTime(int seconds) {
  return engine::Format("{0:00}:{1:00}", seconds / 60, seconds % 60);
}

}  // namespace game
