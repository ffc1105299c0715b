#pragma once

namespace game {

// The device's own busy indicator. It shows until each start has had its stop.
class InterfaceUtils {
 public:
  static void StartActivityIndicator();
  // With `forceStop` it goes at once.
  static void StopActivityIndicator(bool forceStop = false);
  static bool IsActivityIndicatorShowing();
};

}  // namespace game
