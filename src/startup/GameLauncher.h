#pragma once

#include "engine/core/Routine.h"

namespace engine {
class SceneObject;
}

namespace game {

// The way from the icon into the game: finds out what the publisher offers, brings the resources up to date,
// signs the player in and enters his server. Whatever goes wrong, it tells the player and tries again.
class GameLauncher {
 public:
  // Ends when the player is in the game. What it shows lies below the screen.
  static engine::Routine Launch(engine::SceneObject* screen);
};

}  // namespace game
