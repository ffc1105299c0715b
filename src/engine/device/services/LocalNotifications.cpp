/*
 * One fake serves both Get methods and only writes requests down; nothing is scheduled, and
 * CancelAll leaves the earlier records in place.
 */
#include "engine/device/services/LocalNotifications.h"

#include "engine/core/Static.h"

namespace engine {

static Static<FakeLocalNotifications> fake;

FakeLocalNotifications& FakeLocalNotifications::Get() {
  return *fake;
}
LocalNotifications& LocalNotifications::Get() {
  return *fake;
}

void FakeLocalNotifications::Schedule(int seconds, const std::string& text) {
  Record("Schedule", {std::to_string(seconds), text});
}

void FakeLocalNotifications::CancelAll() {
  Record("CancelAll");
}

}  // namespace engine
