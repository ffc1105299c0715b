#pragma once

#include "engine/tween/Tween.h"

namespace engine {

inline float Mix(float from, float to, float factor) {
  return from + (to - from) * factor;
}
inline Vector3 Mix(Vector3 from, Vector3 to, float factor) {
  return from + (to - from) * factor;
}
inline Color Mix(Color from, Color to, float factor) {
  return {Mix(from.R, to.R, factor), Mix(from.G, to.G, factor), Mix(from.B, to.B, factor),
          Mix(from.A, to.A, factor)};
}

// A tween of one value; T is the class that derives from this. An overshooting curve passes the ends.
template <class T, class Value>
class TweenTo : public Tween {
 public:
  Value From{};
  Value To{};
  FIELDS(Tween, From, To)

  // From the present value to another: TweenPosition::Begin(card, 0.3f, {0, 100, 0}). The object's tween of
  // this kind is used again. A duration of 0 or less jumps to the end.
  static T* Begin(SceneObject* object, float duration, Value to) {
    T* tween = Tween::Prepare<T>(object, duration);
    tween->From = tween->Present();
    tween->To = to;
    tween->Launch();
    return tween;
  }

  virtual Value Present() const = 0;
  virtual void Apply(Value value) = 0;

 protected:
  void Show(float factor, bool) override { Apply(Mix(From, To, factor)); }
};

}  // namespace engine
