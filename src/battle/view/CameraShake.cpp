#include "battle/view/CameraShake.h"

#include <numbers>

#include "engine/core/Class.h"
#include "engine/core/Clock.h"

namespace game {

REGISTER(CameraShake)

void CameraShake::Shake(float duration, float intensity, float period) {
  m_TimeLeft = duration;
  m_Intensity = intensity;
  m_Period = period;
  SetEnabled(true);
}

void CameraShake::OnLateUpdate() {
  m_TimeLeft -= engine::Clock::FrameTime();
  bool isOver = m_TimeLeft <= 0;
  constexpr float Turn = 2 * std::numbers::pi_v<float>;
  Host()->SetLocalEuler({0, 0, isOver ? 0 : std::sin(m_TimeLeft * Turn / m_Period) * m_Intensity});
  if (isOver) SetEnabled(false);
}

}  // namespace game
