#pragma once

#include "engine/scene/Component.h"

namespace game {

// Lets something be heard now and then: the bees of the pass.
class AmbientSfxEmitter : public engine::Component {
 public:
  std::string Sound;
  float MinTimeBetweenPlay = 5, MaxTimeBetweenPlay = 10;  // seconds; both 0 are the usual ones
  FIELDS(Component, Sound, MinTimeBetweenPlay, MaxTimeBetweenPlay)

  void OnStart() override { Wait(); }
  void OnLateUpdate() override;

 private:
  void Wait();
  float m_TimeLeft = 0;
};

}  // namespace game
