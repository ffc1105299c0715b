#pragma once

#include <memory>
#include <string>

namespace game {

// The store through which the game was installed.
class PlatformBase {
 public:
  virtual ~PlatformBase() = default;
  // As the game server knows it: "GooglePlay", "Huawei", "Test".
  virtual std::string PlatformName() const = 0;
  // Told when the game server can't be reached; empty when nobody wants to know.
  virtual std::string LoginDotUrl() const { return ""; }
  // The player is in the game: for the first time in this run, or after a reconnect.
  virtual void EnterGame(bool) {}
};

class PlatformManager {
 public:
  // The test platform until another is chosen.
  static PlatformBase* CurPlatform();
  static void SetCurPlatform(std::unique_ptr<PlatformBase> platform);
};

}  // namespace game
