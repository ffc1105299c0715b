/*
 * Checks the calendar, its limits, local time, the clock and spans against fixed values. The
 * fixture sets the time zone of the process for each test and puts the former one back, so the
 * results don't depend on the machine.
 */
#include "engine/core/DateTime.h"

#include "engine/core/Exceptions.h"
#include "engine/testing/EngineTest.h"

namespace engine {

namespace {

constexpr const char* Pattern = "yyyy-MM-dd HH:mm:ss,fff";

// The device stands in central Europe, where summer time began on 29 March and ended on 25 October 2026.
class DateTimeTest : public EngineTest {
 protected:
  // The former zone is copied before setenv replaces it. The new one is an hour ahead of UTC, or
  // two from the last Sunday in March to the last in October.
  DateTimeTest() : m_Zone(getenv("TZ") ? getenv("TZ") : "") { setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1); }
  ~DateTimeTest() override { m_Zone.empty() ? unsetenv("TZ") : setenv("TZ", m_Zone.c_str(), 1); }

 private:
  std::string m_Zone;
};

TEST_F(DateTimeTest, TicksAndCalendarAgree) {
  EXPECT_EQ(DateTime().ToText(Pattern), "0001-01-01 00:00:00,000");
  // 719162 days of 864,000,000,000 ticks each, a tick being 100 nanoseconds.
  EXPECT_EQ(DateTime(1970, 1, 1).Ticks(), 621355968000000000);
  EXPECT_EQ(DateTime(9999, 12, 31, 23, 59, 59).ToText(Pattern), "9999-12-31 23:59:59,000");
  DateTime leapDay(2028, 2, 29, 13, 5, 9);
  EXPECT_EQ(leapDay.ToText("d.M.yy hh:mm:ss"), "29.2.28 01:05:09");
  EXPECT_EQ(leapDay.ToText("d MMM yyyy, H"), "29 Feb 2028, 13");
  // `hh` counts to twelve: 13 gave 01 above, and midnight gives 12.
  EXPECT_EQ(leapDay.Date().ToText("yyyyMMdd hh"), "20280229 12");
  EXPECT_EQ(leapDay.DayOfWeek(), 2);
  EXPECT_EQ(DateTime(1969, 12, 31, 23, 0, 0).Day(), 31);
  // February 2029 has no 29th, so the day moves back to the 28th.
  EXPECT_EQ(leapDay.AddMonths(12).ToText("MM/dd HH"), "02/28 13");
  EXPECT_EQ(leapDay.AddMonths(-26).ToText("yyyy-MM-dd"), "2025-12-29");
}

TEST_F(DateTimeTest, ImpossibleDatesThrow) {
  EXPECT_THROW(DateTime(2026, 2, 29), OutOfRange);
  EXPECT_THROW(DateTime(2026, 1, 1, 24, 0, 0), OutOfRange);
  EXPECT_THROW(DateTime::FromUnixMilliseconds(std::numeric_limits<int64_t>::max()), OutOfRange);
  EXPECT_THROW(DateTime::FromUnixSeconds(std::numeric_limits<int64_t>::min()), OutOfRange);
  // The largest span added, or the smallest subtracted, doesn't even fit into 64 bits, so checking
  // the finished sum would be too late.
  for (int64_t ticks : {std::numeric_limits<int64_t>::min(), std::numeric_limits<int64_t>::max()}) {
    EXPECT_THROW(DateTime(9999, 1, 1) + TimeSpan(ticks), OutOfRange);
    EXPECT_THROW(DateTime() - TimeSpan(ticks), OutOfRange);
  }
}

TEST_F(DateTimeTest, LocalTimeKnowsSummerTime) {
  struct Row {
    DateTime Utc;
    const char* Local;
  };
  // At 01:00 UTC on 29 March the clock jumps from 02:00 to 03:00. On 25 October 02:30 comes twice,
  // and ToUtc must take the second, in winter time, to get back to 01:30.
  const Row rows[] = {
      {{2026, 1, 15, 23, 30, 0, DateKind::Utc}, "16 00:30"},
      {{2026, 7, 15, 23, 30, 0, DateKind::Utc}, "16 01:30"},
      {{2026, 3, 29, 0, 59, 0, DateKind::Utc}, "29 01:59"},
      {{2026, 3, 29, 1, 0, 0, DateKind::Utc}, "29 03:00"},
      {{2026, 10, 25, 1, 30, 0, DateKind::Utc}, "25 02:30"},
  };
  for (const Row& row : rows) {
    DateTime local = row.Utc.ToLocal();
    EXPECT_EQ(local.ToText("dd HH:mm"), row.Local);
    EXPECT_EQ(local.ToUtc(), row.Utc) << row.Local;
    EXPECT_EQ(row.Utc.WithKind(DateKind::Unspecified).ToLocal(), local);
  }
  // No clock showed this time. It is read with the winter offset of one hour.
  DateTime skipped(2026, 3, 29, 2, 30, 0, DateKind::Local);
  EXPECT_EQ(skipped.ToUtc().ToText("HH:mm"), "01:30");
  EXPECT_EQ(DateTime().ToUtc(), DateTime());  // the first hour of the calendar has no earlier one
}

TEST_F(DateTimeTest, NowComesFromTheEnginesClock) {
  // Nanoseconds: exactly 20625 days after the start of 1970, and a fraction that is cut to 123
  // milliseconds.
  Clock::SetWallTimeForTest(1'782'000'000'123'456'789);
  EXPECT_EQ(DateTime::UtcNow().UnixMilliseconds(), 1'782'000'000'123);
  EXPECT_EQ(DateTime::UtcNow().Date(), DateTime(2026, 6, 21));
  EXPECT_EQ((DateTime::Now() - DateTime::UtcNow()).Hours(), 2);  // the kinds don't count
}

TEST_F(DateTimeTest, PartsOfANegativeSpanAreNegative) {
  TimeSpan span = -(TimeSpan::FromDays(1) + TimeSpan::FromSeconds(2 * 3600 + 3 * 60 + 4.5));
  EXPECT_EQ(span.Days(), -1);
  EXPECT_EQ(span.Hours(), -2);
  EXPECT_EQ(span.Minutes(), -3);
  EXPECT_EQ(span.Seconds(), -4);
  EXPECT_EQ(span.Milliseconds(), -500);
  EXPECT_DOUBLE_EQ(span.TotalSeconds(), -93784.5);
}

}  // namespace

}  // namespace engine
