#include "platform/NotificationsManager.h"

#include <optional>

#include "data/GameConfig.h"
#include "engine/core/DateTime.h"
#include "engine/device/services/LocalNotifications.h"
#include "foundation/Managers.h"
#include "foundation/RandomUtil.h"
#include "model/DataManager.h"
#include "settings/SettingUtil.h"
#include "startup/GameManager.h"

namespace game {

using engine::DateTime;
using engine::LocalNotifications;

namespace {

// Filled while the program starts.
std::vector<LocalReminder::Steps>& Reminders() {
  static std::vector<LocalReminder::Steps> reminders;
  return reminders;
}

// By the device's clock. A negative hour in the settings switches its rule off.
std::optional<DateTime> FindWakingTime(const DateTime& due) {
  const auto& settings = GameConfig::Get().Notifications;
  const int morning = settings.SafeHourMorning, evening = settings.SafeHourEvening;
  if (morning < 0) return due;
  if (due.Hour() < morning) return due.Date().AddHours(morning);
  if (evening >= 0 && due.Hour() > evening) return {};
  return due;
}

}  // namespace

LocalReminder::LocalReminder(Steps steps) {
  Reminders().push_back(steps);
}

void NotificationsManager::ScheduleLocalNotification(int seconds, const std::vector<std::string>& textKeys) {
  const DateTime now = DateTime::UtcNow();
  if (auto due = FindWakingTime(now.AddSeconds(seconds).ToLocal()))
    LocalNotifications::Get().Schedule(static_cast<int>((due->ToUtc() - now).TotalSeconds()),
                                       GameManager::GetText(RandomUtil::RandomValue(textKeys)));
}

// Makes the reminders when the game goes into the background, and cancels them when it comes back.
void NotificationsManager::OnPause(bool isPaused) {
  LocalNotifications::Get().CancelAll();
  if (!isPaused || !DataManager::NativePlayerData()) return;
  if (!SettingUtil::GetSendNotifications()) return;
  for (LocalReminder::Steps remind : Reminders()) engine::Guarded([remind] { remind(); });
}

MANAGER(NotificationsManager)

}  // namespace game
