#pragma once

namespace game {

// What developers may switch on in test builds.
class CheatsData {
 public:
  static bool IsCheatable();
};

}  // namespace game
