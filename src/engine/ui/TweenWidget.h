#pragma once

#include "engine/tween/TweenTo.h"

namespace engine::ui {

// The opacity of a widget, of a whole panel, or of a sprite or figure in the scene.
class TweenAlpha : public TweenTo<TweenAlpha, float> {
 public:
  float Present() const override;
  void Apply(float value) override;
};

// The colour of a widget, or of a sprite or figure in the scene; where the object has none of them, that of the
// first widget below.
class TweenColor : public TweenTo<TweenColor, Color> {
 public:
  Color Present() const override;
  void Apply(Color value) override;
};

// Colours a widget along a gradient of any number of colours.
class TweenGradient : public Tween {
 public:
  Gradient gradient;
  FIELDS(Tween, gradient)

  static TweenGradient* Begin(SceneObject* object, float duration, Gradient gradient);

 protected:
  void Show(float factor, bool) override;
};

class TweenWidth : public TweenTo<TweenWidth, float> {
 public:
  float Present() const override;
  void Apply(float value) override;
};

}  // namespace engine::ui
