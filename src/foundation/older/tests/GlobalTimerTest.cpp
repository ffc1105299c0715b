/*
 * Moves the server's time and the clock by hand to check when a timer is due, which moment it
 * stamps and how far its period has run. A new timer is disabled and due at once; rolling it
 * forward enables it.
 */
#include "foundation/older/GlobalTimer.h"

#include "data/GameConfig.h"
#include "engine/device/Device.h"
#include "foundation/TimeUtils.h"
#include "testing/GameTest.h"

namespace game {
namespace {

using GlobalTimerTest = GameTest;
using engine::DateKind;
using engine::DateTime;

TEST_F(GlobalTimerTest, ResetsOnceInEachPeriod) {
  auto& settings = GameConfig::Change().GlobalTimer;
  DateTime start = DateTime(2016, 1, 15, DateKind::Local).ToUtc();
  TimeUtils::SetServerTimeMS(start.AddDays(100).UnixMilliseconds());
  GlobalTimer timer;
  EXPECT_FALSE(timer.IsEnabled());
  EXPECT_TRUE(timer.ShouldReset());

  timer.RollTimerForward();
  EXPECT_EQ(timer.TimeStampDateTimeUtc(), start.AddDays(100));
  EXPECT_EQ(timer.TimeUntilReset(), settings.ResetTimer);
  // A quarter of the period: 21600 of 86400 seconds.
  engine::Clock::AdvanceForTest(21600);
  EXPECT_EQ(timer.NormalizedTime(), 0.25f);
  // Now 2.75 days have passed since the stamp. The fraction stops at 1, and rolling lands on the
  // last full period, day 102, not on the present moment.
  engine::Clock::AdvanceForTest(2.5 * 86400);
  EXPECT_TRUE(timer.ShouldReset());
  EXPECT_EQ(timer.NormalizedTime(), 1);
  timer.RollTimerForward();
  EXPECT_EQ(timer.TimeStampDateTimeUtc(), start.AddDays(102));

  GlobalTimer loaded(timer.ToJson());
  EXPECT_EQ(loaded.TimeStampDateTimeUtc(), timer.TimeStampDateTimeUtc());
  // An unreadable date leaves the timer disabled.
  EXPECT_FALSE(GlobalTimer(engine::Json::NewObject({{"Dmts", "soon"}})).IsEnabled());

  // While the start is still to come, the stamp is the start itself.
  settings.StartYear = 2100;
  timer.RollTimerForward();
  EXPECT_EQ(timer.TimeStampDateTimeUtc(), DateTime(2100, 1, 15, DateKind::Local).ToUtc());
}

TEST_F(GlobalTimerTest, OnlyDevelopersSetItBack) {
  GlobalTimer timer;
  timer.RollTimerForward();
  timer.DEBUG_ZeroTimeStamp();
  EXPECT_TRUE(timer.IsEnabled());
  engine::Device::Known().IsDeveloperBuild = true;
  timer.DEBUG_ZeroTimeStamp();
  EXPECT_FALSE(timer.IsEnabled());
}

}  // namespace
}  // namespace game
