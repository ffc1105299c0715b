/*
 * Ties three tweens to an object's position, Euler angles and scale: Begin reads the start value
 * through Present, and each step writes through Apply.
 */
#include "engine/tween/TweenPlacement.h"

#include "engine/core/Class.h"

namespace engine {

REGISTER(TweenPosition)
REGISTER(TweenRotation)
REGISTER(TweenScale)

Vector3 TweenPosition::Present() const {
  // Begin reads this at once, so setting IsWorldSpace afterwards does not change From.
  return IsWorldSpace ? Host()->Position() : Host()->LocalPosition();
}
void TweenPosition::Apply(Vector3 value) {
  IsWorldSpace ? Host()->SetPosition(value) : Host()->SetLocalPosition(value);
}

Vector3 TweenRotation::Present() const {
  return Host()->LocalEuler();
}
void TweenRotation::Apply(Vector3 value) {
  Host()->SetLocalEuler(value);
}

Vector3 TweenScale::Present() const {
  return Host()->LocalScale();
}
void TweenScale::Apply(Vector3 value) {
  Host()->SetLocalScale(value);
}

}  // namespace engine
