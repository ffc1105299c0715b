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

  // A dialog opens over it, or the last one has gone: what would only shine through may go, like the top bar.
  virtual void OnCovered(bool /*isCovered*/) {}

  // What plays again after a dialog with music of its own; none leaves the music alone.
  virtual engine::AudioClip* MenuMusic() const { return nullptr; }

  bool IsActivated = false;
};

}  // namespace game
