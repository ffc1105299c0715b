/*
 * Hands out the game state and the settings as references to shared objects, which callers read
 * and change directly.
 */
#include "platform/TessilSDKDefinition.h"

#include "engine/core/Static.h"

namespace game {

EGameState& TessilSDKDefinition::GameState() {
  static engine::Static<EGameState> state;
  return *state;
}

TessilSDKDefinition::Deployment& TessilSDKDefinition::Settings() {
  static engine::Static<Deployment> settings;
  return *settings;
}

}  // namespace game
