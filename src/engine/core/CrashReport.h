#pragma once

#include <string>

namespace engine {

// When the program crashes, it says where it was and which calls led there, and then ends as it would have.
class CrashReport {
 public:
  // "frame 300"; tests say more.
  static std::string Place();
  static void Start(std::string (*place)() = &Place);
};

}  // namespace engine
