/*
 * Checks which reminders the phone is asked to schedule when the player leaves. Pausing the frame
 * loop makes the manager cancel the old ones and ask each LocalReminder anew; the one here reads
 * dueIn at that moment.
 */
#include "engine/core/Clock.h"
#include "engine/core/DateTime.h"
#include "engine/device/services/LocalNotifications.h"
#include "engine/scene/FrameLoop.h"
#include "platform/NotificationsManager.h"
#include "settings/SettingUtil.h"
#include "testing/ServerTest.h"

namespace game {

namespace {

using engine::DateTime;
using testing::ElementsAre;

int dueIn = 0;  // seconds; 0 for nothing to remind of
const LocalReminder reminder([] {
  if (dueIn > 0) NotificationsManager::ScheduleLocalNotification(dueIn, {"NOTI_FREECARDS_BODY"});
});

class NotificationsTest : public ServerTest {
 protected:
  // The variable outlives the test, and so does the reminder that reads it.
  ~NotificationsTest() override { dueIn = 0; }

  // What the phone is asked for when the player leaves at that time of his day.
  std::vector<std::string> Leave(int hour, int minute) {
    // Built as local time and then converted, so that the hours hold in whatever time zone the
    // test runs.
    DateTime now(2030, 5, 31, hour, minute, 0, engine::DateKind::Local);
    engine::Clock::SetWallTimeForTest(now.ToUtc().UnixSeconds() * 1'000'000'000);
    Phone.Calls.clear();
    engine::FrameLoop::Pause(true);
    return Phone.Calls;
  }
  engine::FakeLocalNotifications& Phone = engine::FakeLocalNotifications::Get();
};

TEST_F(NotificationsTest, RemindWhoWantsItAndWakeNobody) {
  dueIn = 900;
  EXPECT_THAT(Leave(12, 0), ElementsAre("CancelAll()")) << "nobody plays yet";
  Login();
  const std::string text = ", There is a free card for you in the shop.)";
  EXPECT_THAT(Leave(12, 0), ElementsAre("CancelAll()", "Schedule(900" + text));
  // 7:40 and 900 seconds make 7:55, too early, so it moves to 8:00, 1200 seconds away. From 22:40
  // it falls at 22:55 and stays; from 22:50 it would be 23:05 and is dropped.
  EXPECT_THAT(Leave(7, 40), ElementsAre("CancelAll()", "Schedule(1200" + text)) << "at eight";
  EXPECT_THAT(Leave(22, 40), ElementsAre("CancelAll()", "Schedule(900" + text));
  EXPECT_THAT(Leave(22, 50), ElementsAre("CancelAll()")) << "too late";
  SettingUtil::SetSendNotifications(false);
  EXPECT_THAT(Leave(12, 0), ElementsAre("CancelAll()")) << "the player doesn't want it";

  Phone.Calls.clear();
  engine::FrameLoop::Pause(false);
  EXPECT_THAT(Phone.Calls, ElementsAre("CancelAll()"));
}

}  // namespace

}  // namespace game
