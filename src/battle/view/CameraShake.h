#pragma once

#include "engine/scene/Component.h"

namespace game {

// Rolls its object from side to side until it rests again.
class CameraShake : public engine::Component {
 public:
  // Seconds of game time, degrees, and seconds for once there and back.
  void Shake(float duration, float intensity, float period);

  void OnLateUpdate() override;

 private:
  void ShowNothingBeyondTheStage(float tilt);

  float m_TimeLeft = 0, m_Intensity = 0, m_Period = 1;
};

}  // namespace game
