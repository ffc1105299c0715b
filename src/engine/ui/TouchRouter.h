#pragma once

#include <map>
#include <optional>

#include "engine/draw/Input.h"
#include "engine/scene/SceneObject.h"

namespace engine::ui {

class ScrollView;
class Widget;

// What is known of one finger, from press to release. Whoever keeps it can read it for as long as he likes.
struct TouchRecord : Counted {
  int FingerId = 0;
  Vector2 Position{0};       // pixels from the lower left of the screen
  Vector2 Movement{0};       // in this frame, in units of the root
  Vector2 TotalMovement{0};  // since the press
  Ref<SceneObject> Pressed;
  Vector3 PressedScale{1};  // the object's, in the world, at that moment
  Ref<SceneObject> Under;   // what the finger is over now
  Ref<ScrollView> View;     // what it holds and scrolls
  bool IsDragging = false;
  // Off when the release will not be a click. A long press switches it off.
  bool CanClick = true;

  // If the finger left now.
  bool WouldClick() const { return CanClick && Pressed && Under == Pressed; }
};

// Gives each touch to the topmost object that takes it, and tells the objects what happened to them, by the
// messages OnClick, OnPress(bool), OnDrag(Vector2), OnDragOver, OnDragOut, OnDrop(Object*), OnHover(bool) and
// OnSelect(bool). They go to the methods of their components, and to their Listener. The object that was
// pressed last, and then those above it, get OnEscape for the device's back key before anybody else sees it:
// who uses the key swallows it.
class TouchRouter {
 public:
  // A touch may wander so many units and still click something that can be dragged.
  static constexpr float DragThreshold = 20;

  static TouchRouter& Get();

  // The touch that is being told about, or the last one; none before the first.
  const Pin<TouchRecord>& Current() const { return m_Current; }
  // Where it is inside a widget: (0, 0) is the lower left corner, (1, 1) the upper right.
  Vector2 PlaceIn(const Widget* widget) const;
  // The object that was pressed last.
  SceneObject* Selected() const { return m_Selected; }
  void Select(SceneObject* object);
  // For what a tap has opened or closed: an impatient second tap at the same place was meant for the same, not
  // for what has come to light there.
  void IgnoreSecondTap();
  // For what has closed by itself: whoever taps in the next moment, anywhere, or presses the back key, still
  // meant it.
  void IgnoreInput();
  // What the mouse is over while nothing is pressed.
  SceneObject* Hovered() const { return m_Hovered; }

  // The topmost object at a point of the screen that has an enabled box collider and takes touches there.
  static SceneObject* ObjectAt(Vector2 screenPoint);

  // Once in each frame.
  void Run();

 private:
  static SceneObject* ObjectAt(Vector2 screenPoint, const TouchRecord* touch);
  void TellEscape();
  void Follow(const Touch& touch);
  bool IsTooLate(const TouchRecord& touch) const;
  void Press(TouchRecord& touch);
  void StartDrag(TouchRecord& touch);
  void Drag(TouchRecord& touch);
  void Release(TouchRecord& touch, bool isCancelled);
  void Hover();

  std::map<int, Pin<TouchRecord>> m_Touches;
  Pin<TouchRecord> m_Current;
  Ref<SceneObject> m_Selected;
  Ref<SceneObject> m_Hovered;
  bool m_HasMouse = false;
  double m_IgnoresUntil = 0;
  std::optional<Vector2> m_IgnoresAt;  // anywhere, if none
};

}  // namespace engine::ui
