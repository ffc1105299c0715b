#pragma once

#include "engine/tween/ClipPlayer.h"

namespace game {

class AnimationUtils {
 public:
  // Shows the first moment of the start clip, and stops.
  static void Reset(engine::ClipPlayer* animation);
  // Plays a clip in real time, also while the game is paused. The action runs at its end; a looped one has
  // none.
  static engine::Routine StartPlayUnscaled(engine::Ref<engine::ClipPlayer> animation, std::string clipName,
                                           engine::Callback<> onComplete = {});
};

}  // namespace game
