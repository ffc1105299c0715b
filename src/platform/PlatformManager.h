#pragma once

#include <memory>
#include <string>

#include "engine/core/Routine.h"

namespace game {

// The store through which the game was installed.
class PlatformBase {
 public:
  virtual ~PlatformBase() = default;
  // As the game server knows it: "GooglePlay", "Huawei", "Test".
  virtual std::string PlatformName() const = 0;
  // Where the game servers are listed.
  virtual std::string ServerListUrl() const { return ""; }
  // Told when the game server can't be reached; empty when nobody wants to know.
  virtual std::string LoginDotUrl() const { return ""; }
  // The player is in the game: for the first time in this run, or after a reconnect.
  virtual void EnterGame(bool) {}

  // Brings the DataManager's servers, and the account's players on them, up to date.
  engine::Routine UpdateServerData() const;
};

class PlatformManager {
 public:
  // Takes the store and the publisher's hosts from the configuration. Throws when that names no store that
  // there is.
  static void InitConfig();

  // The test platform until another is chosen.
  static PlatformBase* CurPlatform();
  static void SetCurPlatform(std::unique_ptr<PlatformBase> platform);
};

}  // namespace game
