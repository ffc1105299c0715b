/*
 * Slides its object along the direction of DriftSpeed, by a running distance less DriftStart, from
 * the local position stored in OnStart.
 */
#include "battle/view/DriftTransform.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"

namespace game {

REGISTER(DriftTransform)

void DriftTransform::OnStart() {
  m_Original = Host()->LocalPosition();
  m_Distance = DriftStart;
}

void DriftTransform::OnLateUpdate() {
  if (engine::Approximately(DriftRange, 0)) return;
  m_Distance += engine::Clock::FrameTime() * glm::length(DriftSpeed);
  float place = 0;
  switch (DriftWrapMode) {
    case DriftWrapMode::Wrap:
      place = m_Distance = std::fmod(m_Distance, DriftRange);
      break;
    case DriftWrapMode::PingPong:
      // A round trip is twice the range: with a range of 20, distance 25 gives place 15, on the
      // way back.
      m_Distance = std::fmod(m_Distance, 2 * DriftRange);
      place = std::min(m_Distance, 2 * DriftRange - m_Distance);
      break;
    case DriftWrapMode::Clamp:
      place = m_Distance = std::min(m_Distance, DriftRange - DriftStart);
      break;
  }
  engine::Vector2 way = engine::Normalized(DriftSpeed) * (place - DriftStart);
  Host()->SetLocalPosition(engine::Vector3(m_Original + way, 0));
}

}  // namespace game
