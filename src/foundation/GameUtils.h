#pragma once

#include <string>

#include "engine/core/Callback.h"

namespace engine {
class Component;
}

namespace game {

class GameUtils {
 public:
  // The action runs after so many seconds of game time, unless the component has ended by then.
  static void DelayCall(engine::Component* component, float seconds, engine::Callback<> action);
  // After so many frames; 0 is the end of this one.
  static void DelayFrameCall(engine::Component* component, int frames, engine::Callback<> action);

  // "0", "1", … in this run.
  static std::string GetUniqueID();
};

}  // namespace game
