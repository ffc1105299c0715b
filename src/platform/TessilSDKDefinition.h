#pragma once

#include "engine/core/EnumTable.h"

namespace game {

ENUM(EGameState, NOT_ACTIIVE, LAUNCHING, GAMING);

// What the publisher's services and the game tell each other.
class TessilSDKDefinition {
 public:
  static EGameState& GameState();
};

}  // namespace game
