#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// A length of time in ticks of 100 ns. All parts of a negative one are negative.
class TimeSpan {
 public:
  static constexpr int64_t TicksPerMillisecond = 10'000;
  static constexpr int64_t TicksPerSecond = 1000 * TicksPerMillisecond;
  static constexpr int64_t TicksPerMinute = 60 * TicksPerSecond;
  static constexpr int64_t TicksPerHour = 60 * TicksPerMinute;
  static constexpr int64_t TicksPerDay = 24 * TicksPerHour;

  constexpr TimeSpan() = default;
  constexpr explicit TimeSpan(int64_t ticks) : m_Ticks(ticks) {}
  static TimeSpan FromDays(double days);
  static TimeSpan FromHours(double hours);
  static TimeSpan FromSeconds(double seconds);
  static TimeSpan FromMilliseconds(double milliseconds);

  int64_t Ticks() const { return m_Ticks; }
  int Days() const { return static_cast<int>(m_Ticks / TicksPerDay); }
  int Hours() const { return static_cast<int>(m_Ticks / TicksPerHour % 24); }
  int Minutes() const { return static_cast<int>(m_Ticks / TicksPerMinute % 60); }
  int Seconds() const { return static_cast<int>(m_Ticks / TicksPerSecond % 60); }
  int Milliseconds() const { return static_cast<int>(m_Ticks / TicksPerMillisecond % 1000); }

  double TotalSeconds() const { return static_cast<double>(m_Ticks) / TicksPerSecond; }

  TimeSpan operator-() const { return TimeSpan(-m_Ticks); }
  TimeSpan operator+(TimeSpan other) const { return TimeSpan(m_Ticks + other.m_Ticks); }
  TimeSpan operator-(TimeSpan other) const { return TimeSpan(m_Ticks - other.m_Ticks); }
  auto operator<=>(const TimeSpan&) const = default;

 private:
  int64_t m_Ticks = 0;
};

enum class DateKind : uint8_t { Unspecified, Utc, Local };

// A moment: ticks of 100 ns since the start of year 1, and by which calendar they count. Comparing and
// subtracting ignore the kind. Years go from 1 to 9999; a result outside throws OutOfRange.
class DateTime {
 public:
  DateTime() = default;
  explicit DateTime(int64_t ticks, DateKind kind = DateKind::Unspecified);
  DateTime(int year, int month, int day, DateKind kind = DateKind::Unspecified)
      : DateTime(year, month, day, 0, 0, 0, kind) {}
  DateTime(int year, int month, int day, int hour, int minute, int second,
           DateKind kind = DateKind::Unspecified);

  // From the engine's wall clock.
  static DateTime UtcNow();
  static DateTime Now();
  // In UTC, counted from 1970.
  static DateTime FromUnixSeconds(int64_t seconds);
  static DateTime FromUnixMilliseconds(int64_t milliseconds);

  int64_t Ticks() const { return m_Ticks; }
  DateKind Kind() const { return m_Kind; }
  // Since 1970, cut to whole ones. The kind is ignored.
  int64_t UnixSeconds() const;
  int64_t UnixMilliseconds() const;

  int Year() const;
  int Month() const;
  int Day() const;
  int Hour() const { return TimeOfDay().Hours(); }
  int Minute() const { return TimeOfDay().Minutes(); }
  int Second() const { return TimeOfDay().Seconds(); }
  int Millisecond() const { return TimeOfDay().Milliseconds(); }
  // 0 is Sunday.
  int DayOfWeek() const;
  // The same day at 0:00.
  DateTime Date() const { return DateTime(m_Ticks - TimeOfDay().Ticks(), m_Kind); }
  TimeSpan TimeOfDay() const { return TimeSpan(m_Ticks % TimeSpan::TicksPerDay); }

  DateTime AddDays(double days) const { return *this + TimeSpan::FromDays(days); }
  DateTime AddHours(double hours) const { return *this + TimeSpan::FromHours(hours); }
  DateTime AddSeconds(double seconds) const { return *this + TimeSpan::FromSeconds(seconds); }
  DateTime AddMilliseconds(double milliseconds) const {
    return *this + TimeSpan::FromMilliseconds(milliseconds);
  }
  // The same day of another month, or that month's last day.
  DateTime AddMonths(int months) const;
  DateTime operator+(TimeSpan span) const;
  DateTime operator-(TimeSpan span) const;
  TimeSpan operator-(const DateTime& other) const { return TimeSpan(m_Ticks - other.m_Ticks); }
  bool operator==(const DateTime& other) const { return m_Ticks == other.m_Ticks; }
  auto operator<=>(const DateTime& other) const { return m_Ticks <=> other.m_Ticks; }

  // By the device's time zone with its daylight saving. An unspecified date is taken as UTC by ToLocal, and
  // as local by ToUtc.
  DateTime ToLocal() const;
  DateTime ToUtc() const;
  DateTime WithKind(DateKind kind) const { return DateTime(m_Ticks, kind); }

  // "yyyy-MM-dd HH:mm:ss,fff"; yy is the short year, MMM "Dec", hh the hour of the 12-hour clock.
  std::string ToText(std::string_view pattern) const;

 private:
  int64_t m_Ticks = 0;
  DateKind m_Kind = DateKind::Unspecified;
};

}  // namespace engine
