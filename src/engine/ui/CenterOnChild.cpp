/*
 * Chooses a child of the strip and lets the scroll view spring until that child is in the middle.
 * The end of a drag and the opening take the nearest child, the wheel takes the neighbour of the
 * centred one, and all of them end in CenterOn, which remembers the child and reports it. The view
 * is looked up on enabling, and its events are bound only until disabling.
 */
#include "engine/ui/CenterOnChild.h"

#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"

namespace engine::ui {

REGISTER(CenterOnChild)

void CenterOnChild::OnEnable() {
  m_View = Host()->FindInParents<ScrollView>();
  if (!m_View) return;
  m_View->OnDragFinished += Bind<&CenterOnChild::Recenter>(this);
  m_View->OnWheel += Bind<&CenterOnChild::TurnWheel>(this);
  m_HasReported = false;
  StartRoutine(ReportOpening());
}

void CenterOnChild::OnDisable() {
  if (!m_View) return;
  m_View->OnDragFinished -= Bind<&CenterOnChild::Recenter>(this);
  m_View->OnWheel -= Bind<&CenterOnChild::TurnWheel>(this);
}

// When the children have their places, and whoever opens it has had the time to choose one.
Routine CenterOnChild::ReportOpening() {
  co_await NextFrame();
  // A call of CenterOn in the meantime has set the flag, and its choice is kept.
  if (!m_HasReported) Recenter();
}

SceneObject* CenterOnChild::Holder() const {
  // The children may lie under a layout further down, as when this stands on the scroll view
  // itself.
  auto* layout = Host()->FindInTree<Layout>();
  return layout ? layout->Host() : Host();
}

SceneObject* CenterOnChild::NearestChild() const {
  // A view that is thrown comes to rest further on.
  Vector2 middle = m_View->ViewArea().Center() - m_View->GlideAhead();
  SceneObject* nearest = nullptr;
  float shortest = 0;
  for (SceneObject* child : Holder()->Children()) {
    if (!child->IsActive()) continue;
    float distance = glm::distance(Vector2(m_View->Host()->ToLocal(child->Position())), middle);
    // Of two children at the same distance the earlier one stays.
    if (nearest && distance >= shortest) continue;
    nearest = child;
    shortest = distance;
  }
  return nearest;
}

SceneObject* CenterOnChild::ChildBeside(SceneObject* child, Way way) const {
  auto placeOf = [this](const SceneObject* object) {
    Vector2 place = m_View->Host()->ToLocal(object->Position());
    // Grows along the strip: to the right, or downwards, where y falls.
    return m_View->CanMoveHorizontally() ? place.x : -place.y;
  };
  SceneObject* nearest = nullptr;
  float shortest = 0;
  for (SceneObject* other : Holder()->Children()) {
    float distance = (placeOf(other) - placeOf(child)) * static_cast<float>(way);
    // Less than 1 leaves out the child itself and whatever lies on the other side of it.
    if (!other->IsActive() || distance < 1 || (nearest && distance >= shortest)) continue;
    nearest = other;
    shortest = distance;
  }
  return nearest;
}

// One child for each notch, however wide they are.
void CenterOnChild::TurnWheel(float notches) {
  // Parts of a notch are collected: 0.4 three times makes 1.2, which moves one child on and leaves
  // 0.2. Turning back takes away from the rest first.
  m_Turned += notches;
  for (; std::abs(m_Turned) >= 1; m_Turned -= std::copysign(1.f, m_Turned)) {
    // The remembered child comes first, because the view may still be on its way to it and another
    // one may be nearer for now.
    SceneObject* from = m_Centered ? m_Centered.Get() : NearestChild();
    SceneObject* next = from ? ChildBeside(from, m_Turned > 0 ? Way::Back : Way::Forward) : nullptr;
    // At the end of the strip the notch is used up without effect.
    if (next) CenterOn(next);
  }
}

void CenterOnChild::Recenter() {
  if (m_View) CenterOn(NearestChild());
}

void CenterOnChild::CenterOn(SceneObject* child) {
  // Remembered and reported even without a view or a child; only the movement needs both.
  m_Centered = child;
  m_HasReported = true;
  if (m_View && child) {
    SceneObject* view = m_View->Host();
    // The view moves by what the child lacks to the middle: a child 300 to the right of it moves
    // the view 300 to the left.
    Vector2 way = m_View->ViewArea().Center() - Vector2(view->ToLocal(child->Position()));
    if (!m_View->CanMoveHorizontally()) way.x = 0;
    if (!m_View->CanMoveVertically()) way.y = 0;
    m_View->SpringTo(view->LocalPosition() + Vector3(way, 0), Strength);
  }
  OnCentered(child);
}

}  // namespace engine::ui
