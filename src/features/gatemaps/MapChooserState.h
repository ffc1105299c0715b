#pragma once

#include "ui/GameStateManager.h"

namespace game {

// The maps of a gate.
class MapChooserState final : public AbstractGameState {
 public:
  MapChooserState()
      : AbstractGameState("world_map", "UI/Screen/MapChooserView", "UI/TopHud/MapChooserTopHud") {}
};

}  // namespace game
