#pragma once

#include <string>
#include <vector>

#include "foundation/Singleton.h"

namespace game {

// What players may be reminded of while they are away, in the .cpp file of the feature that knows it. The
// steps run each time the game goes into the background:
//   const LocalReminder freeCards([] {
//     const auto& settings = GameConfig::Get().Notifications;
//     if (HasFreeCards())
//       NotificationsManager::ScheduleLocalNotification(settings.FreeCardNotificationSeconds,
//                                                       settings.FreeMerchantCardsLocKeys);
//   });
class LocalReminder {
 public:
  using Steps = void (*)();
  explicit LocalReminder(Steps steps);
  LocalReminder(const LocalReminder&) = delete;
};

class NotificationsManager final : public Singleton<NotificationsManager> {
 public:
  // With one of the texts. Nobody is woken: an early reminder waits for the morning, a late one is dropped.
  static void ScheduleLocalNotification(int seconds, const std::vector<std::string>& textKeys);

  void OnPause(bool isPaused) override;
};

}  // namespace game
