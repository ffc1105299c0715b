#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// What is left of a way after so many seconds on a spring: 1 at first, towards 0.
float SpringRest(float strength, float seconds);

// Draws its object to a position, fast at first. It switches itself off on arrival.
class SpringPosition : public Component {
 public:
  Vector3 Target{0};
  float Strength = 10;
  bool IsWorldSpace = false;
  bool IgnoreTimeScale = true;
  Event<> OnFinished;
  FIELDS(Component, Target, Strength, IsWorldSpace, IgnoreTimeScale)

  // Replaces the object's present spring and its arrival callback.
  static SpringPosition* Begin(SceneObject* object, Vector3 target, float strength);

  void OnEnable() override { m_StartDistance = -1; }
  void OnUpdate() override;

 private:
  float m_StartDistance = -1;  // unknown until the first step
};

}  // namespace engine
