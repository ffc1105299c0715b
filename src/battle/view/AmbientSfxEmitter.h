#pragma once

#include "engine/scene/Component.h"

namespace game {

// Plays the sound well on its object now and then: the frogs of a marsh.
class AmbientSfxEmitter : public engine::Component {
 public:
  float MinTimeBetweenPlay = 5, MaxTimeBetweenPlay = 10;  // seconds; both 0 are the usual ones
  FIELDS(Component, MinTimeBetweenPlay, MaxTimeBetweenPlay)

  void OnStart() override { Wait(); }
  void OnLateUpdate() override;

 private:
  void Wait();
  float m_TimeLeft = 0;
};

}  // namespace game
