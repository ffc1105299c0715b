#pragma once

#include "engine/core/Curve.h"
#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// Back-out goes a little beyond the end and comes back.
ENUM(Easing, Linear, EaseIn, EaseOut, EaseInOut, BounceIn, BounceOut, CubicIn, CubicOut, BackOut);

// Where an eased movement stands when the time stands at a factor of 0..1.
float Ease(Easing easing, float factor);

// Changes something on its object over time, from a start (factor 0) to an end (factor 1). Tweens of
// different kinds run side by side. One that is switched off holds its place and goes on when switched on.
class Tween : public Component {
 public:
  float Duration = 1;
  float Delay = 0;
  engine::Easing Easing = Easing::Linear;
  // Bends the eased factor further. Without keys it is a straight line.
  engine::Curve Curve;
  // Once, Loop or PingPong.
  WrapMode Wrap = WrapMode::Once;
  // Screens move during a pause too.
  bool IgnoreTimeScale = true;
  // Called after each play that reaches its end. It may start this tween again, or another.
  Event<> OnFinished;
  FIELDS(Component, Duration, Delay, Easing, Curve, Wrap, IgnoreTimeScale)

  // The object's tween of this kind, used again, plays once from the start. A duration of 0 or less jumps to
  // the end.
  template <class T>
  static T* Begin(SceneObject* object, float duration) {
    T* tween = Prepare<T>(object, duration);
    tween->Launch();
    return tween;
  }

  void PlayForward() { Play(1); }
  void PlayBackward() { Play(-1); }
  // Shows the start of the present direction; the delay counts again.
  void ResetToStart();
  // Shows the state at a factor of 0..1, without playing.
  void Sample(float factor, bool isFinished = false);
  // How far it has come: 0..1.
  float Factor() const { return m_Factor; }
  bool IsForward() const { return m_Direction > 0; }

  void OnUpdate() override;

 protected:
  // What a tween does: the factor is eased, and 1 or 0 at the end.
  virtual void Show(float factor, bool isFinished) = 0;

  // The two halves of Begin, for tweens that read the present state between them.
  template <class T>
  static T* Prepare(SceneObject* object, float duration) {
    T* tween = object->GetOrAdd<T>();
    static_cast<Tween*>(tween)->Restart(duration);
    return tween;
  }
  void Launch();

 private:
  void Play(int direction);
  void Restart(float duration);
  void Rewind();

  float m_Factor = 0;
  float m_Waited = 0;
  int m_Direction = 1;
};

}  // namespace engine
