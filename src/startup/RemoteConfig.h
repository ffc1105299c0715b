#pragma once

#include <string>

#include "engine/core/Routine.h"

namespace game {

// What the publisher offers at present, besides the hosts that have it. Empty until he has answered.
struct RemoteConfig {
  std::string BigVersion;    // of the program
  std::string SmallVersion;  // of its resources
  std::string PackageUrl;    // where to get the program

  static const RemoteConfig& Current();
  // Asks him, a few times if need be.
  static engine::Routine Fetch();
};

}  // namespace game
