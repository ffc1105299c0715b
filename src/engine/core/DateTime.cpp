/*
 * Turns ticks since the start of year 1 into calendar fields, Unix counts, local time and text,
 * and back. Days go through the calendar of std::chrono, which counts from 1970; the time zone
 * comes from the C library. The constructors throw for what lies outside the calendar, and the
 * arithmetic leans on that check, while conversions between UTC and local time clamp to the range.
 */
#include "engine/core/DateTime.h"

#include <ctime>

#include "engine/core/Clock.h"
#include "engine/core/Exceptions.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"

namespace engine {

namespace {

constexpr int64_t UnixEpoch = 719'162 * TimeSpan::TicksPerDay;    // 1970
constexpr int64_t EndOfTime = 3'652'059 * TimeSpan::TicksPerDay;  // the year 10000

// Adds without undefined overflow: a wrapped sum lies outside the calendar, too.
int64_t Add(int64_t ticks, uint64_t more) {
  return static_cast<int64_t>(static_cast<uint64_t>(ticks) + more);
}

DateTime FromUnix(int64_t count, int64_t ticksOfOne) {
  // Checked before multiplying, which could overflow for a large count; the constructor then makes
  // the exact check.
  int64_t limit = EndOfTime / ticksOfOne;
  if (count < -limit || count > limit) throw OutOfRange("no date is that far from 1970");
  return DateTime(UnixEpoch + count * ticksOfOne, DateKind::Utc);
}

std::chrono::year_month_day Calendar(int64_t ticks) {
  // Whole days are subtracted, not ticks, so a moment before 1970 falls on the right day: tick 0
  // gives day -719162, 1 January of year 1.
  return std::chrono::sys_days(
      std::chrono::days(ticks / TimeSpan::TicksPerDay - UnixEpoch / TimeSpan::TicksPerDay));
}

int DaysInMonth(int year, int month) {
  auto last = std::chrono::year(year) / std::chrono::month(month) / std::chrono::last;
  return static_cast<int>(static_cast<unsigned>(last.day()));
}

int64_t TicksOfDay(int year, int month, int day) {
  using namespace std::chrono;
  year_month_day date{std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)};
  if (year < 1 || year > 9999 || !date.ok())
    throw OutOfRange(Format("there is no date {0}-{1}-{2}", year, month, day));
  return UnixEpoch + sys_days(date).time_since_epoch().count() * TimeSpan::TicksPerDay;
}

// What the device's clocks show at a moment in UTC.
tm LocalClock(time_t moment) {
  tm clock;
  tzset();  // the player may have travelled
  localtime_r(&moment, &clock);
  return clock;
}

time_t ToUnixSeconds(int64_t ticks) {
  // Dividing before subtracting rounds down for moments before 1970: half a second before it gives
  // -1, where UnixSeconds gives 0.
  return ticks / TimeSpan::TicksPerSecond - UnixEpoch / TimeSpan::TicksPerSecond;
}

// The moment at which the device's clocks show this. An hour that comes twice counts as its second, in
// standard time; one that is skipped goes on counting in standard time.
time_t FindLocalMoment(int64_t ticks) {
  time_t shown = ToUnixSeconds(ticks);
  tm wanted;
  gmtime_r(&shown, &wanted);
  time_t standard = 0;
  // mktime corrects the fields to what the clocks really show, so a changed hour or minute means
  // that the guess about daylight saving was wrong. With one hour of it in summer, 12:00 comes
  // back as 13:00 for guess 0 and as 12:00 for guess 1. Standard time is tried first, which picks
  // the second of a repeated hour.
  for (int daylightSaving : {0, 1}) {
    tm clock = wanted;
    clock.tm_isdst = daylightSaving;
    time_t moment = mktime(&clock);
    if (clock.tm_hour == wanted.tm_hour && clock.tm_min == wanted.tm_min) return moment;
    if (!daylightSaving) standard = moment;
  }
  return standard;
}

DateTime Shift(const DateTime& date, int64_t seconds, DateKind kind) {
  int64_t ticks = date.Ticks() + seconds * TimeSpan::TicksPerSecond;
  // Near the ends of the calendar the zone's offset could lead outside, where the constructor
  // would throw.
  return DateTime(std::clamp<int64_t>(ticks, 0, EndOfTime - 1), kind);
}

}  // namespace

TimeSpan TimeSpan::FromDays(double days) {
  return TimeSpan(RoundToLong(days * TicksPerDay));
}
TimeSpan TimeSpan::FromHours(double hours) {
  return TimeSpan(RoundToLong(hours * TicksPerHour));
}
TimeSpan TimeSpan::FromSeconds(double seconds) {
  return TimeSpan(RoundToLong(seconds * TicksPerSecond));
}
TimeSpan TimeSpan::FromMilliseconds(double milliseconds) {
  return TimeSpan(RoundToLong(milliseconds * TicksPerMillisecond));
}

DateTime::DateTime(int64_t ticks, DateKind kind) : m_Ticks(ticks), m_Kind(kind) {
  if (ticks < 0 || ticks >= EndOfTime) throw OutOfRange("a date lies outside of the years 1 to 9999");
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, DateKind kind)
    : m_Ticks(TicksOfDay(year, month, day)), m_Kind(kind) {
  if (hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 || second > 59)
    throw OutOfRange(Format("there is no time {0}:{1}:{2}", hour, minute, second));
  m_Ticks += ((hour * 60 + minute) * 60 + second) * TimeSpan::TicksPerSecond;
}

DateTime DateTime::UtcNow() {
  // The wall time is in nanoseconds, 100 to a tick.
  return DateTime(UnixEpoch + Clock::WallTime() / 100, DateKind::Utc);
}

DateTime DateTime::Now() {
  return UtcNow().ToLocal();
}

DateTime DateTime::FromUnixSeconds(int64_t seconds) {
  return FromUnix(seconds, TimeSpan::TicksPerSecond);
}

DateTime DateTime::FromUnixMilliseconds(int64_t milliseconds) {
  return FromUnix(milliseconds, TimeSpan::TicksPerMillisecond);
}

int64_t DateTime::UnixSeconds() const {
  return (m_Ticks - UnixEpoch) / TimeSpan::TicksPerSecond;
}

int64_t DateTime::UnixMilliseconds() const {
  return (m_Ticks - UnixEpoch) / TimeSpan::TicksPerMillisecond;
}

int DateTime::Year() const {
  return static_cast<int>(Calendar(m_Ticks).year());
}
int DateTime::Month() const {
  return static_cast<int>(static_cast<unsigned>(Calendar(m_Ticks).month()));
}
int DateTime::Day() const {
  return static_cast<int>(static_cast<unsigned>(Calendar(m_Ticks).day()));
}

int DateTime::DayOfWeek() const {
  // Day 0 gives 1, Monday; 1 January 1970 is day 719162 and gives 4, Thursday.
  return static_cast<int>((m_Ticks / TimeSpan::TicksPerDay + 1) % 7);  // the first day was a Monday
}

DateTime DateTime::AddMonths(int months) const {
  // Months are counted from year 0, so 12 is January of year 1. One month after 31 January 2024 is
  // 2024 * 12 + 0 + 1 = 24289, which splits into year 2024 and month 2, and the day is cut from 31
  // to 29.
  int64_t month = int64_t(Year()) * 12 + Month() - 1 + months;
  if (month < 12 || month >= 120'000) throw OutOfRange("a date lies outside of the years 1 to 9999");
  int newYear = static_cast<int>(month / 12), newMonth = static_cast<int>(month % 12) + 1;
  return DateTime(newYear, newMonth, std::min(Day(), DaysInMonth(newYear, newMonth)), m_Kind) + TimeOfDay();
}

DateTime DateTime::operator+(TimeSpan span) const {
  return DateTime(Add(m_Ticks, span.Ticks()), m_Kind);
}

DateTime DateTime::operator-(TimeSpan span) const {
  // Negated as unsigned, because the lowest int64_t has no positive counterpart.
  return DateTime(Add(m_Ticks, 0 - static_cast<uint64_t>(span.Ticks())), m_Kind);
}

DateTime DateTime::ToLocal() const {
  if (m_Kind == DateKind::Local) return *this;
  return Shift(*this, LocalClock(ToUnixSeconds(m_Ticks)).tm_gmtoff, DateKind::Local);
}

DateTime DateTime::ToUtc() const {
  if (m_Kind == DateKind::Utc) return *this;
  // The offset is the true moment minus the shown time read as UTC: two hours ahead of UTC, it is
  // -7200 seconds. Parts of a second stay in the ticks.
  return Shift(*this, FindLocalMoment(m_Ticks) - ToUnixSeconds(m_Ticks), DateKind::Utc);
}

std::string DateTime::ToText(std::string_view pattern) const {
  std::string text;
  for (size_t start = 0, end; start < pattern.size(); start = end) {
    // A run of one repeated character is one part; at the end of the pattern, npos is cut to its
    // size.
    end = std::min(pattern.find_first_not_of(pattern[start], start), pattern.size());
    std::string_view part = pattern.substr(start, end - start);
    auto write = [&](int value) { text += engine::ToText(value, part.size() > 1 ? "00" : ""); };
    switch (part[0]) {
      case 'y':
        if (part.size() > 2)
          text += engine::ToText(Year(), "0000");
        else
          write(Year() % 100);
        break;
      case 'M':
        if (part.size() > 2)
          text += std::string_view("JanFebMarAprMayJunJulAugSepOctNovDec").substr(3 * (Month() - 1), 3);
        else
          write(Month());
        break;
      case 'd':
        write(Day());
        break;
      case 'H':
        write(Hour());
        break;
      case 'h':
        // Hours 0 and 12 give 12, and 13 gives 1.
        write((Hour() + 11) % 12 + 1);
        break;
      case 'm':
        write(Minute());
        break;
      case 's':
        write(Second());
        break;
      case 'f':
        // Cut, not rounded: 45 ms is 045, so ff writes 04.
        text += engine::ToText(Millisecond(), "000").substr(0, part.size());
        break;
      default:
        // Copied as it is. There is no escape, so the letters above cannot stand for themselves in
        // a pattern.
        text += part;
    }
  }
  return text;
}

}  // namespace engine
