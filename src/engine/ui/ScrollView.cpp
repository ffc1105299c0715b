/*
 * Scrolls by moving its own object and shifting the panel's clip region back by the same amount,
 * so the window stands still while the content passes. Springs, drags, the wheel and the bars all
 * end in MoveBy, which also updates the bars. OnUpdate drives one motion at a time: a spring
 * first, then a drag, then the glide that a throw or the wheel leaves. Limits come from comparing
 * the box around the content with the view's area, both in the object's own space.
 */
#include "engine/ui/ScrollView.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/tween/SpringPosition.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/Widget.h"
#include "engine/ui/WrapContent.h"

namespace engine::ui {

REGISTER(ScrollView)
REGISTER(DragArea)

namespace {

constexpr float SlowestGlide = 15;  // units in a second; below it the content stands
// Speed falls by exp(-3.5 * seconds), so about 3% is left after one second. Outside the limits it
// is braked far harder.
constexpr float Friction = 3.5f, FrictionOutside = 25;

// The box around the widgets below an object.
struct Measure {
  Matrix4 ToSpace;
  // Starts inside out, so the first point sets both corners. If nothing is added, the size stays
  // negative, which ContentBox takes as empty.
  Vector2 From{std::numeric_limits<float>::max()}, To{std::numeric_limits<float>::lowest()};

  void Add(const SceneObject* object, const Rect& area) {
    // All four corners are converted, so a turned widget is enclosed too.
    Matrix4 toSpace = ToSpace * object->LocalToWorld();
    for (float x : {area.X, area.Right()}) {
      for (float y : {area.Y, area.Top()}) {
        Vector2 point = toSpace * Vector4(x, y, 0, 1);
        From = glm::min(From, point);
        To = glm::max(To, point);
      }
    }
  }
  // All active widgets count; of a clipping panel, what it lets through; of a list that uses its children
  // again, the room for all items.
  void AddBelow(const SceneObject* object) {
    for (const SceneObject* child : object->Children()) {
      if (!child->IsActiveSelf()) continue;
      auto* panel = child->Find<Panel>();
      if (panel && panel->IsClipping()) {
        Add(child, panel->Area());
        // What lies below a clipping panel is not measured, as it can't be seen outside that
        // panel.
        continue;
      }
      auto* list = child->Find<WrapContent>();
      if (list && list->IsList()) {
        if (list->HighestIndex >= 0) Add(child, list->ListArea());
        continue;
      }
      auto* widget = child->Find<Widget>();
      // A widget that is switched off doesn't count, but those below it still do.
      if (widget && widget->IsEnabled()) Add(child, widget->Area());
      AddBelow(child);
    }
  }
};

float Share(float part, float whole) {
  // A whole of nearly nothing gives 0 instead of a division by zero.
  return whole > 0.001f ? glm::clamp(part / whole, 0.f, 1.f) : 0;
}

}  // namespace

ui::Panel* ScrollView::Panel() const {
  return Find<ui::Panel>();
}

Rect ScrollView::ContentBox() {
  int version = Element::StructureVersion();
  // Scrolling moves the object and not its content within it, so the box stays right during a
  // motion unless the structure changes.
  if (m_ContentVersion == version) return m_ContentBox;
  Measure measure{Host()->WorldToLocal()};
  measure.AddBelow(Host());
  Vector2 size = measure.To - measure.From;
  m_ContentBox = size.x >= 0 ? Rect(measure.From.x, measure.From.y, size.x, size.y) : Rect();
  // -1 has the box measured again at the next call. It is kept only while the view moves.
  m_ContentVersion = IsMoving() ? version : -1;
  return m_ContentBox;
}

void ScrollView::UpdateBounds() {
  m_ContentVersion = -1;
  ShowProgress();
}

Rect ScrollView::ViewArea() const {
  ui::Panel* panel = Panel();
  if (!panel) return {};
  Rect area = panel->Area();
  Vector2 edge = panel->IsClipping() && panel->KeepsClearOfSoftEdges ? panel->ClipSoftness() : Vector2(0);
  // A clip region 400 wide with a softness of 20 leaves 360, beginning 20 further in.
  return {area.X + edge.x, area.Y + edge.y, area.Width - 2 * edge.x, area.Height - 2 * edge.y};
}

bool ScrollView::TakesDrags() {
  if (!IsOn()) return false;
  if (!DragsOnlyIfLarger) return true;
  Rect content = ContentBox(), view = ViewArea();
  // Half a unit of excess doesn't count as larger.
  return (CanMoveHorizontally() && content.Width > view.Width + 0.5f) ||
         (CanMoveVertically() && content.Height > view.Height + 0.5f);
}

// --- Moving ---

Vector2 ScrollView::OnFreeAxes(Vector2 movement) const {
  return {CanMoveHorizontally() ? movement.x : 0, CanMoveVertically() ? movement.y : 0};
}

Vector2 ScrollView::OffsetToLimits() {
  // Zero while the content lies within the view or covers it; otherwise the shortest way back on
  // the axes that can move.
  return OnFreeAxes(OffsetInto(ContentBox(), ViewArea()));
}

void ScrollView::MoveBy(Vector2 offset) {
  if (offset == Vector2(0)) return;
  // The clip region stays where it is as long as the object isn't scaled itself; one above it may be.
  Host()->SetLocalPosition(Host()->LocalPosition() + Vector3(offset, 0));
  if (ui::Panel* panel = Panel()) {
    // Listeners of the clip region run in this call, so the object has to be moved before it.
    panel->SetClipOffset(panel->ClipOffset() - offset);
    if (panel->OnClipMoved) m_ContentVersion = -1;  // a list that recycles its rows has moved some of them
  }
  ShowProgress();
}

bool ScrollView::RestrictWithinBounds(How how) {
  Vector2 offset = OffsetToLimits();
  // Tells whether a correction was needed; less than 0.1 units passes as inside.
  if (glm::length(offset) < 0.1f) return false;
  if (how == How::Spring) {
    SpringTo(Host()->LocalPosition() + Vector3(offset, 0));
  } else {
    m_Velocity = Vector2(0);
    MoveBy(offset);
  }
  return true;
}

void ScrollView::ReturnToStart() {
  StopSpring();
  m_Velocity = Vector2(0);
  Rect content = ContentBox(), view = ViewArea();
  // The start is the left edge for x and the top edge for y.
  MoveBy(OnFreeAxes({view.X - content.X, view.Top() - content.Top()}));
}

void ScrollView::Settle() {
  Rect content = ContentBox(), view = ViewArea();
  // Where the view can move vertically, the height alone decides. Content that fits goes back to
  // the start, larger content keeps its place and is only brought within the limits.
  const bool fits = CanMoveVertically() ? content.Height <= view.Height : content.Width <= view.Width;
  if (fits)
    ReturnToStart();
  else
    RestrictWithinBounds();
}

Vector2 ScrollView::Progress() {
  Rect content = ContentBox(), view = ViewArea();
  // With content 1000 high in a view of 400, a top edge 150 above the view's gives 150 / 600 =
  // 0.25.
  return {Share(view.X - content.X, content.Width - view.Width),
          Share(content.Top() - view.Top(), content.Height - view.Height)};
}

void ScrollView::SetProgress(Vector2 progress) {
  StopSpring();
  m_Velocity = Vector2(0);
  Rect content = ContentBox(), view = ViewArea();
  // Nothing is hidden of content that fits, so any progress leads it to the start. With 600
  // hidden, 0.5 puts the content's top 300 above the view's.
  Vector2 hidden = glm::max(Vector2(content.Width - view.Width, content.Height - view.Height), Vector2(0));
  MoveBy(OnFreeAxes(
      {view.X - content.X - progress.x * hidden.x, view.Top() - content.Top() + progress.y * hidden.y}));
}

void ScrollView::AttachBars(ScrollBar* horizontal, ScrollBar* vertical) {
  m_HorizontalBar = horizontal;
  m_VerticalBar = vertical;
  ShowProgress();
}

void ScrollView::ShowProgress() {
  if (!m_HorizontalBar && !m_VerticalBar) return;
  Rect content = ContentBox(), view = ViewArea();
  Vector2 progress = Progress();
  // Of an empty list all is seen.
  const float width = std::max(content.Width, view.Width), height = std::max(content.Height, view.Height);
  if (m_HorizontalBar) m_HorizontalBar->Show(this, progress.x, Share(view.Width, width));
  if (m_VerticalBar) m_VerticalBar->Show(this, progress.y, Share(view.Height, height));
}

// --- Springs ---

void ScrollView::SpringTo(Vector3 position, float strength, Callback<> onArrived) {
  m_SpringTarget = position;
  m_SpringStrength = strength;
  // The length of the whole way sets how near counts as arrived in StepSpring.
  m_SpringDistance = glm::length(Vector2(position - Host()->LocalPosition()));
  // A new spring replaces the former callback without calling it.
  m_OnArrived = std::move(onArrived);
  m_IsSpringing = true;
  m_Velocity = Vector2(0);
}

void ScrollView::SpringToShow(SceneObject* child, float strength) {
  auto* widget = child ? child->Find<Widget>() : nullptr;
  Vector2 point = child ? Vector2(Host()->ToLocal(child->Position())) : Vector2(0);
  // A child without a widget is brought into view as a single point.
  Rect box{point.x, point.y, 0, 0};
  if (widget) {
    Bounds bounds = widget->BoundsIn(Host());
    box = {bounds.Min().x, bounds.Min().y, bounds.Size().x, bounds.Size().y};
  }
  Vector2 offset = child ? OnFreeAxes(OffsetInto(box, ViewArea())) : Vector2(0);
  if (offset != Vector2(0)) SpringTo(Host()->LocalPosition() + Vector3(offset, 0), strength);
}

void ScrollView::StepSpring(float seconds) {
  Vector2 way = m_SpringTarget - Host()->LocalPosition();
  Vector2 rest = way * SpringRest(m_SpringStrength, seconds);
  // Arrived within a thousandth of the way, but at least 0.01: for a way of 500 that is 0.5. The
  // last step then goes the full remaining way and ends on the target.
  bool hasArrived = glm::length(rest) <= std::max(m_SpringDistance * 0.001f, 0.01f);
  MoveBy(hasArrived ? way : way - rest);
  if (!hasArrived) return;
  // Cleared before the callback, which may start another spring. In that case the view hasn't
  // stopped and OnStoppedMoving isn't sent.
  m_IsSpringing = false;
  if (Callback<> onArrived = std::exchange(m_OnArrived, {})) onArrived();
  if (!m_IsSpringing) OnStoppedMoving();
}

// --- Touches ---

void ScrollView::Hold() {
  // Remembers that a touch interrupted a motion, so that LetGo finishes it even if no drag
  // follows. It has to be asked before the motion is stopped.
  m_IsHeldBack |= IsMoving();
  StopSpring();
  m_Velocity = Vector2(0);
}

void ScrollView::StartDrag() {
  Hold();
  m_IsDragging = true;
  OnDragStarted();
}

void ScrollView::Drag(Vector2 movement) {
  movement = OnFreeAxes(movement);
  // Beyond its limits the content follows the finger half as far.
  Vector2 back = OffsetToLimits();
  // Opposite signs mean that the finger pulls further away from the limits; on the way back the
  // content follows fully.
  if (back.x * movement.x < 0) movement.x /= 2;
  if (back.y * movement.y < 0) movement.y /= 2;
  MoveBy(movement);
  // Keeps a very short frame from giving an enormous speed.
  float seconds = std::max(Clock::RealFrameTime(), 0.001f);
  // Averaged with the former speed, so one uneven frame counts half: 10 units in 0.02 seconds
  // after a rest give 250, not 500.
  m_Velocity = glm::mix(m_Velocity, movement / seconds, 0.5f);
}

void ScrollView::LetGo() {
  if (!m_IsDragging && !m_IsHeldBack) return;
  m_IsDragging = m_IsHeldBack = false;
  m_Velocity *= Momentum;
  // Outside the limits the spring takes over, and SpringTo drops the speed of the throw.
  bool isOutside = RestrictWithinBounds(How::Spring);
  OnDragFinished();
  if (!isOutside && !m_IsSpringing && glm::length(m_Velocity) < SlowestGlide) OnStoppedMoving();
}

void ScrollView::TurnWheel(float notches, ScrollMovement wanted) {
  if (!TakesDrags()) return;
  // A handler for the wheel replaces scrolling altogether.
  if (OnWheel) return OnWheel(notches);
  StopSpring();
  constexpr float speed = 900;
  bool isSideways = !CanMoveVertically() || (CanMoveHorizontally() && wanted == ScrollMovement::Horizontal);
  // Notches add up. One of them adds 900 units a second, a glide of about 900 / 3.5 = 257 units.
  m_Velocity += isSideways ? Vector2(notches * speed, 0) : Vector2(0, -notches * speed);
}

Vector2 ScrollView::GlideAhead() const {
  // The whole way still to go under steady friction: a speed of 700 carries 200 units further.
  // Limits and the stop at the slowest speed aren't counted.
  return m_Velocity / Friction;
}

void ScrollView::Glide(float seconds) {
  MoveBy(m_Velocity * seconds);
  // Content that glides past its end loses its speed quickly and is then sprung back below.
  m_Velocity *= std::exp(-seconds * (OffsetToLimits() == Vector2(0) ? Friction : FrictionOutside));
  OnMomentumMoved();
  if (glm::length(m_Velocity) >= SlowestGlide) return;
  m_Velocity = Vector2(0);
  // A listener of OnMomentumMoved may have started a spring, which must not be replaced here.
  if (!m_IsSpringing && !RestrictWithinBounds(How::Spring)) OnStoppedMoving();
}

void ScrollView::OnUpdate() {
  float seconds = Clock::RealFrameTime();
  // At rest, widgets may change before the next motion, so no measured box is carried into it.
  if (!IsMoving()) m_ContentVersion = -1;
  if (m_IsSpringing)
    StepSpring(seconds);
  else if (m_IsDragging)
    m_Velocity *= std::exp(-seconds * 10);  // a finger that rests before it lifts does not throw
  else if (m_Velocity != Vector2(0))
    Glide(seconds);
}

void ScrollView::OnDisable() {
  StopSpring();
  m_Velocity = Vector2(0);
  // Forgotten here so that a touch from before doesn't count as a drag once the view is on again.
  m_IsDragging = m_IsHeldBack = false;
}

ScrollView* DragArea::View() const {
  // The set target comes before a view further up; with neither the result is null.
  return Target ? Target.Get() : Host()->FindInParents<ScrollView>();
}

}  // namespace engine::ui
