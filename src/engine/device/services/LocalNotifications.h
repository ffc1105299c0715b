#pragma once

#include "engine/device/services/FakeService.h"

namespace engine {

// What the phone tells its owner while the game doesn't run.
class LocalNotifications {
 public:
  static LocalNotifications& Get();

  virtual void Schedule(int seconds, const std::string& text) = 0;
  // Those that have not been shown yet.
  virtual void CancelAll() = 0;

 protected:
  ~LocalNotifications() = default;
};

class FakeLocalNotifications final : public LocalNotifications, public FakeService {
 public:
  static FakeLocalNotifications& Get();

  void Schedule(int seconds, const std::string& text) override;
  void CancelAll() override;
};

}  // namespace engine
