#pragma once

#include "model/UnLockManager.h"

namespace game {

// What a feature asks the server for once it is open: after each login, and as soon as the player has opened
// it. It stands in the .cpp file of that feature:
//   const FeatureFetch wheels(FunctionType::DestinyClock, [] { GetTurntableInfoCommand.Fetch(); });
class FeatureFetch {
 public:
  enum When {
    AtLogin,
    AtLoginAndEachDay,  // again when a new day begins there while the player is in the game
  };
  using Steps = void (*)();

  FeatureFetch(FunctionType feature, Steps steps, When when = AtLogin);
  FeatureFetch(const FeatureFetch&) = delete;
};

}  // namespace game
