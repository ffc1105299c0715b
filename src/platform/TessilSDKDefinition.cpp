#include "platform/TessilSDKDefinition.h"

#include "engine/core/Static.h"

namespace game {

EGameState& TessilSDKDefinition::GameState() {
  static engine::Static<EGameState> state;
  return *state;
}

}  // namespace game
