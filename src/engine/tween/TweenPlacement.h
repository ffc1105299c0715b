#pragma once

#include "engine/tween/TweenTo.h"

namespace engine {

class TweenPosition : public TweenTo<TweenPosition, Vector3> {
 public:
  bool IsWorldSpace = false;
  FIELDS(TweenTo, IsWorldSpace)

  Vector3 Present() const override;
  void Apply(Vector3 value) override;
};

// Angles in degrees; each is changed on its own, so 0 to 720 turns twice.
class TweenRotation : public TweenTo<TweenRotation, Vector3> {
 public:
  Vector3 Present() const override;
  void Apply(Vector3 value) override;
};

class TweenScale : public TweenTo<TweenScale, Vector3> {
 public:
  Vector3 Present() const override;
  void Apply(Vector3 value) override;
};

}  // namespace engine
