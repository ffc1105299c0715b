/*
 * Turns touches into a scroll position and draws the thumb as a part of its full-size widget. With
 * a view, SetValue stores nothing itself: it moves the view, which answers through Show with the
 * position it really reached. Show stores the value, draws the thumb and reports a change.
 */
#include "engine/ui/ScrollBar.h"

#include "engine/core/Class.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TouchRouter.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

REGISTER(ScrollBar)

void ScrollBar::SetValue(float value) {
  value = value > 0 ? std::min(value, 1.f) : 0;
  // Without a view the bar keeps the value by itself.
  if (!m_View) return Show(nullptr, value, m_VisiblePart);
  Vector2 progress = m_View->Progress();
  (IsHorizontal ? progress.x : progress.y) = value;
  m_View->SetProgress(progress);
}

void ScrollBar::Show(ScrollView* view, float value, float visiblePart) {
  m_View = view;
  bool hasMoved = value != m_Value;
  m_Value = value;
  m_VisiblePart = visiblePart;
  DrawThumb();
  if (hasMoved) OnChange(value);
}

void ScrollBar::SetVisible(bool visible) {
  for (Widget* widget : Host()->GetAllInTree<Widget>(Include::Inactive)) widget->SetVisible(visible);
}

void ScrollBar::DrawThumb() {
  if (!Thumb) return;
  // A quarter visible at value 0.5 draws 0.375 to 0.625. The lower limit of 0.08 keeps the thumb
  // visible for very long content.
  float length = std::max(m_VisiblePart, 0.08f), start = m_Value * (1 - length);
  Thumb->SetDrawRegion(IsHorizontal ? Vector4(start, 0, start + length, 1)
                                    : Vector4(0, 1 - start - length, 1, 1 - start));
}

void ScrollBar::OnPress(bool isPressed) {
  if (isPressed) MoveToTouch();
}

void ScrollBar::OnDrag(Vector2) {
  MoveToTouch();
}

void ScrollBar::MoveToTouch() {
  if (!IsOn() || !Thumb) return;
  Vector2 at = TouchRouter::Get().PlaceIn(Thumb);
  float length = std::max(m_VisiblePart, 0.08f);
  // The reverse of DrawThumb, with the thumb's middle under the finger: a touch at 0.5 with length
  // 0.25 gives 0.375 / 0.75 = 0.5. A vertical bar counts from the top. A thumb that fills the bar
  // has no way to go, so the value is 0.
  float start = (IsHorizontal ? at.x : 1 - at.y) - length / 2;
  SetValue(length < 1 ? start / (1 - length) : 0);
}

}  // namespace engine::ui
