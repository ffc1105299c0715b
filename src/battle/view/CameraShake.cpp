/*
 * Swings the roll angle along a sine until the time runs out, coming closer by as much as the tilt
 * needs, and then switches itself off; Shake wakes it and replaces a swing still under way.
 */
#include "battle/view/CameraShake.h"

#include <numbers>

#include "battle/view/PixelPerfectCamera.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/draw/Camera.h"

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
  const bool isOver = m_TimeLeft <= 0;
  constexpr float Turn = 2 * std::numbers::pi_v<float>;
  const float degrees = isOver ? 0 : std::sin(m_TimeLeft * Turn / m_Period) * m_Intensity;
  Host()->SetLocalEuler({0, 0, degrees});
  ShowNothingBeyondTheStage(std::abs(glm::radians(degrees)));
  if (isOver) SetEnabled(false);
}

// A tilted view has its corners outside: it comes so much closer.
void CameraShake::ShowNothingBeyondTheStage(float tilt) {
  auto* view = Host()->Find<PixelPerfectCamera>();
  if (!view) return;
  view->FitToScreen();
  auto* camera = Get<engine::Camera>();
  // A tilt of 0.35 degrees at an aspect of 1.78 divides by about 1.011. FitToScreen must come
  // first, or these divisions would add up from frame to frame.
  camera->OrthographicSize /= std::cos(tilt) + std::sin(tilt) * camera->Aspect();
}

}  // namespace game
