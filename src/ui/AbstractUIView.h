#pragma once

#include "ui/Refreshed.h"

namespace engine {
class AudioClip;
}

namespace game {

class AbstractGameState;

// The full screen that a game state shows: the lobby, the map, the battle.
class AbstractUIView : public Refreshed {
 public:
  // Once, when it is first shown; then at each time.
  virtual void Activate(AbstractGameState* state) = 0;
  virtual void OnShow() {}
  virtual void Cleanup(AbstractGameState* state) = 0;

  // The first dialog has opened over the view, or the last one has closed. The view may hide what would show
  // through.
  virtual void OnCovered(bool /*isCovered*/) {}

  // What plays again after a dialog with music of its own; none leaves the music alone.
  virtual engine::AudioClip* MenuMusic() const { return nullptr; }

  bool IsActivated = false;
};

}  // namespace game
