#pragma once

#include "engine/core/EnumTable.h"
#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine::ui {

class Panel;
class ScrollBar;

ENUM(ScrollMovement, Horizontal, Vertical, Free);

// Moves what hangs below its object inside the clip region of the panel on the same object. Going forward
// raises the object or moves it to the left, and the clip region the opposite way.
class ScrollView : public Component {
 public:
  ScrollMovement Movement = ScrollMovement::Vertical;
  // Content that fits can't be dragged.
  bool DragsOnlyIfLarger = true;
  // How far the content glides after a drag: 0 stops at once.
  float Momentum = 1;
  FIELDS(Component, Movement, DragsOnlyIfLarger, Momentum, MAYBE(m_HorizontalBar), MAYBE(m_VerticalBar))

  bool CanMoveHorizontally() const { return Movement != ScrollMovement::Vertical; }
  bool CanMoveVertically() const { return Movement != ScrollMovement::Horizontal; }
  // On, and not held still because its content fits.
  bool TakesDrags();
  ui::Panel* Panel() const;

  // The box around the content, in this object's space. Limits, springs and bars all ask here. It is measured
  // when asked for, and kept while the view moves.
  virtual Rect ContentBox();
  // Has it measured again, for those who change the content while it moves.
  void UpdateBounds();
  // The part of this object's space in which the content is shown.
  Rect ViewArea() const;

  void MoveBy(Vector2 offset);
  // Brings the content back inside its limits, at once or with a spring. False when it was there.
  enum class How { AtOnce, Spring };
  bool RestrictWithinBounds(How how = How::AtOnce);
  // Shows the beginning of the content.
  void ReturnToStart();
  // For lists that have changed: what fits stands at the start; else the player stays where he has scrolled
  // to, as far as there is content.
  void Settle();

  // How far the content would still glide by itself.
  Vector2 GlideAhead() const;

  // Draws this object to a local position.
  void SpringTo(Vector3 position, float strength = 13, Callback<> onArrived = {});
  // Scrolls as far as is needed to see all of a child.
  void SpringToShow(SceneObject* child, float strength = 13);
  void StopSpring() { m_IsSpringing = false; }

  // How far it is scrolled: (0, 0) shows the beginning, (1, 1) the end.
  Vector2 Progress();
  void SetProgress(Vector2 progress);
  void AttachBars(ScrollBar* horizontal, ScrollBar* vertical);

  Event<> OnDragStarted;
  Event<> OnDragFinished;
  Event<> OnMomentumMoved;
  Event<> OnStoppedMoving;
  bool IsDragging() const { return m_IsDragging; }

  // What the touches on the content do: a finger stops it, may drag it, and lets go.
  void Hold();
  void StartDrag();
  void Drag(Vector2 movement);
  void LetGo();
  // Along the wanted way, if it can go there.
  void TurnWheel(float notches, ScrollMovement wanted);
  // Takes the wheel over: with a handler, the content does not glide by itself.
  Event<float> OnWheel;

  void OnUpdate() override;
  void OnDisable() override;

 private:
  // The move that brings the content inside its limits.
  Vector2 OffsetToLimits();
  Vector2 OnFreeAxes(Vector2 movement) const;
  bool IsMoving() const { return m_IsDragging || m_IsSpringing || m_Velocity != Vector2(0); }
  void StepSpring(float seconds);
  void Glide(float seconds);
  void ShowProgress();

  Ref<ScrollBar> m_HorizontalBar, m_VerticalBar;
  Rect m_ContentBox;
  int m_ContentVersion = -1;  // of the widgets' structure; -1 while the box is not kept
  Vector2 m_Velocity{0};      // units in a second
  bool m_IsDragging = false;
  bool m_IsHeldBack = false;  // a finger has stopped it on its way
  bool m_IsSpringing = false;
  Vector3 m_SpringTarget{0};
  float m_SpringStrength = 0, m_SpringDistance = 0;
  Callback<> m_OnArrived;
};

// Hands the drags on its object to a scroll view: the given one, or the one around it.
class DragArea : public Component {
 public:
  Ref<ScrollView> Target;
  FIELDS(Component, MAYBE(Target))

  ScrollView* View() const;
};

}  // namespace engine::ui
