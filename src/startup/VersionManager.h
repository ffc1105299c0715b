#pragma once

#include <string>

namespace game {

// What is installed here.
class VersionManager {
 public:
  // Of the program.
  static const std::string& GetLocalBigVersion();
  // Of its resources, which are updated more often.
  static const std::string& GetLocalSmallVersion();
  static void SetLocalVersions(const std::string& big, const std::string& small);
};

}  // namespace game
