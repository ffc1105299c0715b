#pragma once

namespace game {

// Whom a top bar is shown for: a dialog or a game state.
class IHudParent {
 public:
  virtual ~IHudParent() = default;
};

}  // namespace game
