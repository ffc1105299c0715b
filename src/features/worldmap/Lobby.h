#pragma once

#include "engine/core/Callback.h"

namespace game {

// Where the player enters battles and other screens: the main screen or the map of the world.
class Lobby {
 public:
  // He comes to one of them. If it is out of a battle, he is led on to the place where he began it.
  static void Arrive(bool isMap);
  // Back to the one he was in last, once he has closed what else there is to see.
  static void Return(engine::Callback<> then = nullptr);
  static bool IsMap();
};

}  // namespace game
