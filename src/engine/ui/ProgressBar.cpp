/*
 * Shows a value of 0..1 by drawing that share of the foreground, whose own size stays the same. In
 * a slider, touches become values through SetValue, which rounds to a step, lets the bar store and
 * draw the result, and then tells the listeners if it changed. Loading uses the bar's own SetValue
 * and so tells nobody.
 */
#include "engine/ui/ProgressBar.h"

#include "engine/core/Class.h"
#include "engine/ui/TouchRouter.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

REGISTER(ProgressBar)
REGISTER(Slider)

void ProgressBar::SetValue(float value) {
  m_Value = value > 0 ? std::min(value, 1.f) : 0;  // also for NaN
  Show();
}

void ProgressBar::Show() {
  if (Foreground)
    Foreground->SetDrawRegion(IsVertical ? Vector4(0, 0, 1, m_Value) : Vector4(0, 0, m_Value, 1));
}

void Slider::SetValue(float value) {
  float former = Value();
  // With 5 steps, 0.6 becomes round(2.4) / 4 = 0.5.
  if (Steps > 1) value = std::round(value * (Steps - 1)) / (Steps - 1);
  ProgressBar::SetValue(value);
  // Compared after rounding and limiting, so a drag within one step or past an end reports
  // nothing.
  if (Value() == former) return;
  if (OnChange) OnChange(Value());
  CallAll(this, Calls, Value());
}

void Slider::Show() {
  ProgressBar::Show();
  PlaceThumb();
}

void Slider::PlaceThumb() {
  if (!Thumb || !Foreground) return;
  Rect area = Foreground->Area();
  Vector2 end = IsVertical ? Vector2(area.Center().x, area.Y + area.Height * Value())
                           : Vector2(area.X + area.Width * Value(), area.Center().y);
  // Goes through world space, since the thumb may have another parent than the foreground.
  Thumb->SetPosition(Foreground->Host()->ToWorld({end, 0}));
}

void Slider::OnPress(bool isPressed) {
  if (isPressed) MoveToTouch();
}

void Slider::OnDrag(Vector2) {
  MoveToTouch();
}

void Slider::MoveToTouch() {
  if (!IsOn() || !Foreground) return;
  Vector2 at = TouchRouter::Get().PlaceIn(Foreground);
  SetValue(IsVertical ? at.y : at.x);
}

}  // namespace engine::ui
