/*
 * Checks the time helpers: texts of durations and dates, the server's clock, reset times, hourly
 * prices and named timers. Tests that depend on the passing of time set and advance the engine's
 * clock by hand, so they need not wait.
 */
#include "foundation/TimeUtils.h"

#include "foundation/older/OlderUtils.h"
#include "foundation/older/OriginalTimeUtils.h"
#include "testing/GameTest.h"

namespace game {
namespace {

using TimeUtilsTest = GameTest;

TEST_F(TimeUtilsTest, TextsOfDurations) {
  // FormatTime lets the hours run past 24 and gives each part its own sign: -61 is -1 minute and
  // -1 second. TimeStringShort changes to a bigger unit only above the limit, so 60 stays 60S, and
  // it leaves out a second part of zero: 3601 is 1H.
  struct {
    std::string Text, Expected;
  } cases[] = {
      {TimeUtils::FormatTime(3661), "01:01:01"},
      {TimeUtils::FormatTime(90000), "25:00:00"},
      {TimeUtils::FormatTime(-61), "00:-01:-01"},
      {TimeUtils::FormatShotTime(3725), "62:05"},
      {OlderTimeUtils::FormatTimeMS(1999), "00:00:01"},
      {OlderTimeUtils::GetCountDownTime(90'061'000), "1d:1h:1m"},
      {OlderTimeUtils::GetCountDownTime(59'999), "0d:0h:0m"},
      {TimeUtils::GetTimeByStamp(1'700'000'000'000), "22:13:20 23/11/14"},
      {OlderTimeUtils::GetTimeByStampYY(1'700'000'000'000), "11/14 22:13:20"},
      {OriginalTimeUtils::TimeStringShort(-5), "-5S"},
      {OriginalTimeUtils::TimeStringShort(60), "60S"},
      {OriginalTimeUtils::TimeStringShort(61), "1M 1S"},
      {OriginalTimeUtils::TimeStringShort(120), "2M"},
      {OriginalTimeUtils::TimeStringShort(3600), "60M"},
      {OriginalTimeUtils::TimeStringShort(3601), "1H"},
      {OriginalTimeUtils::TimeStringShort(3660), "1H 1M"},
      {OriginalTimeUtils::TimeStringShort(86400), "24H"},
      {OriginalTimeUtils::TimeStringShort(86401), "1D"},
      {OriginalTimeUtils::TimeStringShort(90000), "1D 1H"},
  };
  for (const auto& each : cases) EXPECT_EQ(each.Text, each.Expected);
}

TEST_F(TimeUtilsTest, TheServersClockIgnoresThatOfTheDevice) {
  // Until the server has told its time, the device's time stands in.
  EXPECT_EQ(TimeUtils::GetServerTimeMS(), TimeUtils::GetTimeMS());
  TimeUtils::SetServerTimeMS(1'600'000'000'000);
  // The wall clock falls back to 0, yet the server's time only gains the ten seconds that were
  // advanced.
  engine::Clock::SetWallTimeForTest(0);
  engine::Clock::AdvanceForTest(10);
  EXPECT_EQ(TimeUtils::GetServerTimeMS(), 1'600'000'010'000);
  EXPECT_EQ(TimeUtils::GetLeftTimeFromServer(1'600'000'000'000), -10'000);
  EXPECT_TRUE(TimeUtils::IsOneDay(1'600'000'000'000));
  EXPECT_FALSE(TimeUtils::IsOneDay(TimeUtils::GetServerTimeStamp(1, true)));
  EXPECT_EQ(TimeUtils::GetServerTimeStamp(1, true) % 86'400'000, 0);
}

TEST_F(TimeUtilsTest, PicksTheLatestResetThatHasPassed) {
  TimeUtils::SetServerTimeMS(1'600'000'000'000);
  auto now = TimeUtils::GetServerDateTime();
  // Steps of 100 seconds lead from -150 to -50; one more would pass now. A start in the future
  // gives now itself.
  EXPECT_EQ(OriginalTimeUtils::PickTimeStampBeforeNow(now.AddSeconds(-150), 100), now.AddSeconds(-50));
  EXPECT_EQ(OriginalTimeUtils::PickTimeStampBeforeNow(now.AddSeconds(-50), 100), now.AddSeconds(-50));
  EXPECT_EQ(OriginalTimeUtils::PickTimeStampBeforeNow(now.AddSeconds(50), 100), now);
}

TEST_F(TimeUtilsTest, ChargesBegunHours) {
  // An hour costs 100 / 8 = 12.5. One second into the second hour makes it 25, and a single hour
  // is rounded up to 13.
  EXPECT_EQ(OlderTimeUtils::GetCostByTime(100, 8, 3601), 25);
  EXPECT_EQ(OlderTimeUtils::GetCostByTime(100, 8, 3600), 13);
}

TEST_F(TimeUtilsTest, NamedTimersRunInRealTime) {
  OriginalTimeUtils::StartTimer("offer", 2);
  engine::Clock::AdvanceForTest(2);
  // The end itself still counts as running; a name that was never started does not.
  EXPECT_TRUE(OriginalTimeUtils::IsTimerRunning("offer"));
  engine::Clock::AdvanceForTest(0.001);
  EXPECT_FALSE(OriginalTimeUtils::IsTimerRunning("offer"));
  EXPECT_FALSE(OriginalTimeUtils::IsTimerRunning("never started"));
}

}  // namespace
}  // namespace game
