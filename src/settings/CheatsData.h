#pragma once

namespace game {

// What developers may switch on in test builds.
class CheatsData {
 public:
  static bool IsCheatable();

  // Cards cost the player nothing; they and his tower needn't wait.
  static bool IgnoreCosts();
  static bool IgnoreUnitCooldown();
};

}  // namespace game
