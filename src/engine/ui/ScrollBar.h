#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace engine::ui {

class ScrollView;
class Widget;

// Shows how far a view is scrolled and lets the player move it: 0 is the beginning, 1 the end.
class ScrollBar : public Component {
 public:
  // The moving part. It lies exactly over the whole bar; what is drawn of it is the present part.
  Ref<Widget> Thumb;
  bool IsHorizontal = false;
  Event<float> OnChange;
  FIELDS(Component, Thumb, IsHorizontal)

  float Value() const { return m_Value; }
  // Moves the view too.
  void SetValue(float value);
  void SetVisible(bool visible);

  // What the view tells: where it stands, and which part of the content it shows.
  void Show(ScrollView* view, float value, float visiblePart);

  void OnPress(bool isPressed);
  void OnDrag(Vector2 movement);
  METHODS(Component, OnPress, OnDrag)

 private:
  void MoveToTouch();
  void DrawThumb();

  Ref<ScrollView> m_View;
  float m_Value = 0;
  float m_VisiblePart = 1;
};

}  // namespace engine::ui
