/*
 * Moves an object towards a target by cutting the remaining way each frame, once Begin has set up
 * and enabled the one spring that the object keeps.
 */
#include "engine/tween/SpringPosition.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"

namespace engine {

REGISTER(SpringPosition)

float SpringRest(float strength, float seconds) {
  float milliseconds = std::min(seconds, 1.f) * 1000;
  // With a power, steps multiply: one of 0.1 s leaves as much as ten of 0.01 s, which is 0.99^100
  // or about 0.37 at strength 10.
  return std::pow(1 - std::min(0.001f * strength, 1.f), milliseconds);
}

SpringPosition* SpringPosition::Begin(SceneObject* object, Vector3 target, float strength) {
  auto* spring = object->GetOrAdd<SpringPosition>();
  spring->Target = target;
  spring->Strength = strength;
  spring->IsWorldSpace = false;
  spring->IgnoreTimeScale = true;
  spring->OnFinished.Clear();
  spring->m_StartDistance = -1;
  spring->SetEnabled(true);
  return spring;
}

void SpringPosition::OnUpdate() {
  Vector3 position = IsWorldSpace ? Host()->Position() : Host()->LocalPosition();
  Vector3 way = Target - position;
  if (m_StartDistance < 0) m_StartDistance = glm::length(way);

  way *= SpringRest(Strength, IgnoreTimeScale ? Clock::RealFrameTime() : Clock::FrameTime());
  // A way that was 100 at the start counts as done within 0.1, and the object then lands exactly
  // on Target.
  bool hasArrived = glm::length(way) <= m_StartDistance * 0.001f;
  position = hasArrived ? Target : Target - way;
  IsWorldSpace ? Host()->SetPosition(position) : Host()->SetLocalPosition(position);
  if (!hasArrived) return;
  // Off before the callback, so that a Begin in there is not undone.
  SetEnabled(false);
  OnFinished();
}

}  // namespace engine
