#pragma once

#include "engine/core/Event.h"

namespace game {

// What happens to the screens, told at once: for who guides the player through them.
enum class ScreenNews {
  StateLeft,    // the game is about to change its state; the old screen is still there
  TopHudShown,  // a frame ago
  DialogClosed,
  NoDialog,        // none is open
  FeaturesOpened,  // the player has seen their locks go
  GameEntered,     // the main screen has come after the title
};

engine::Event<ScreenNews>& OnScreenNews();

}  // namespace game
