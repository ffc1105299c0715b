#pragma once

#include "startup/GameStateManager.h"

namespace game {

// The map of the whole world.
class BigMapState final : public AbstractGameState {
 public:
  BigMapState() : AbstractGameState("big_map", "BigMapView", "BigMapTopHud") {}
};

}  // namespace game
