#pragma once

#include "ui/GameStateManager.h"

namespace game {

// All units, those that the player lacks included.
class UnitGalleryState final : public AbstractGameState {
 public:
  UnitGalleryState()
      : AbstractGameState("unit_gallery", "UI/Screen/UnitGalleryView", "UI/TopHud/UnitGalleryTopHud") {}
};

}  // namespace game
