#pragma once

#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/scene/Template.h"

namespace engine::ui {

class Widget;

class ProgressBar : public Component {
 public:
  // The foreground has the length of a full bar; a part of it is drawn.
  Ref<Widget> Foreground;
  Ref<Widget> Background;
  bool IsVertical = false;
  FIELDS(Component, MAYBE(Foreground), MAYBE(Background), IsVertical, m_Value)

  // 0..1
  float Value() const { return m_Value; }
  void SetValue(float value);

  void OnCreate() override { Show(); }
  void OnAfterLoad() override { SetValue(m_Value); }

 protected:
  virtual void Show();

 private:
  float m_Value = 1;
};

// A bar that the player can set.
class Slider : public ProgressBar {
 public:
  // Called with each new value, whoever sets it.
  Callback<void(float)> OnChange;
  std::vector<MethodCall> Calls;
  // Moves along with the end of the foreground.
  Ref<SceneObject> Thumb;
  // How many values there are, both ends included; 0 is any number.
  int Steps = 0;
  FIELDS(ProgressBar, Calls, MAYBE(Thumb), Steps)

  void SetValue(float value);

  void OnUpdate() override { PlaceThumb(); }  // the bar may have moved or grown
  void OnPress(bool isPressed);
  void OnDrag(Vector2 movement);
  METHODS(ProgressBar, OnPress, OnDrag)

 private:
  void Show() override;
  void PlaceThumb();
  void MoveToTouch();
};

}  // namespace engine::ui
