#include "foundation/Drift.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"

namespace game {

REGISTER(DriftTransform)
REGISTER(DriftAngle)
REGISTER(DriftScale)

using engine::Vector2;
using engine::Vector3;

namespace {

// Goes on by a frame, and answers how far that is from the start.
float Drift(float& way, float speed, float range, float start, DriftWrapMode mode) {
  if (engine::Approximately(range, 0)) return 0;
  way += speed * engine::Clock::FrameTime();
  switch (mode) {
    case DriftWrapMode::Wrap:
      way = glm::mod(way, range);
      return way - start;
    case DriftWrapMode::PingPong:
      way = glm::mod(way, 2 * range);
      return std::min(way, 2 * range - way) - start;
    case DriftWrapMode::Clamp:
      way = std::min(way, range - start);
      return way - start;
  }
  return 0;
}

}  // namespace

void DriftTransform::OnStart() {
  m_Original = Host()->LocalPosition();
  m_Way = DriftStart;
}

void DriftTransform::OnUpdate() {
  float way = Drift(m_Way, glm::length(DriftSpeed), DriftRange, DriftStart, DriftWrapMode);
  Host()->SetLocalPosition(Vector3(m_Original + engine::Normalized(DriftSpeed) * way, 0));
}

void DriftAngle::OnStart() {
  m_Original = Host()->LocalEuler().z;
  m_Way = RotateStart;
}

void DriftAngle::OnUpdate() {
  float way = Drift(m_Way, RotateSpeed, RotateRange, RotateStart, DriftWrapMode);
  Host()->SetLocalEuler({0, 0, m_Original + way});
}

void DriftScale::OnStart() {
  m_Original = Host()->LocalScale();
  m_Way = {ScaleXStart, ScaleYStart};
}

void DriftScale::OnUpdate() {
  Vector2 way(Drift(m_Way.x, ScaleXSpeed, ScaleXRange, ScaleXStart, ScaleXWrapMode),
              Drift(m_Way.y, ScaleYSpeed, ScaleYRange, ScaleYStart, ScaleYWrapMode));
  Host()->SetLocalScale(Vector3(m_Original + way, 1));
}

}  // namespace game
