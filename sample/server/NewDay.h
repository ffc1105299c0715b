#pragma once

#include "foundation/TimeUtils.h"

namespace server {

// In milliseconds.
constexpr int64_t Second = 1000, Minute = 60 * Second, Hour = 60 * Minute, Day = 24 * Hour;
// The first Monday of all time, from which weeks are counted.
constexpr int64_t FirstMonday = 4 * Day;

// Whether a day has begun since this was told. It is for today from now on:
//   if (BeginsNewDay(today)) today.set_battlecount(0);
template <class Info>
bool BeginsNewDay(Info& today) {
  const int64_t now = game::TimeUtils::GetTimeMS();
  if (now < today.nextresettime()) return false;
  today.set_nextresettime((now / Day + 1) * Day);
  return true;
}

// For the Count of a BattleMode. What is taken back after midnight was none of today's.
template <class Info>
void CountToday(Info& today, int battles) {
  today.set_battlecount(std::max(today.battlecount() + battles, 0));
}

// A number that grows by 1 each Monday.
inline int64_t WeekOf(int64_t time) {
  return (time - FirstMonday + 7 * Day) / (7 * Day);
}

}  // namespace server
