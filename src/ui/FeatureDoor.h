#pragma once

#include <string>

namespace game {

// Where a button of the main screen or a place on the map of the world leads. The feature says it itself, in
// any of its .cpp files:
//   const FeatureDoor shop("SHOP", [] { DialogManager::PopDialog<NewShopDialog>()->SetData(1); });
// The name is that of its row in the unlock table, if the player has to win it first.
class FeatureDoor {
 public:
  using Way = void (*)();
  FeatureDoor(const char* feature, Way way);
  FeatureDoor(const FeatureDoor&) = delete;

  static bool IsThere(const std::string& feature);
  // It is there, and the player has won it.
  static bool IsOpen(const std::string& feature);
  // Where the player can't go yet, he is told why.
  static void Enter(const std::string& feature);
};

}  // namespace game
