/*
 * Gives each element its place in the chain of elements above it, and takes panel, layer and final
 * alpha from that chain. ElementAbove remembers its answer until the structure version changes.
 * The second half ties edges to other objects: StartFollowing places the element at once and signs
 * it up with ScreenUpdate, and FollowEdges works out the new area and hands it to SetAreaInParent.
 */
#include "engine/ui/Element.h"

#include "engine/draw/Layers.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScreenUpdate.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

namespace {

// The box around an object's area in another space; a plain object is a point.
Rect AreaIn(const SceneObject* space, const SceneObject* object) {
  // Without a space, as for an object that has no parent, the world itself is used.
  auto toSpace = [&](Vector3 world) { return space ? space->ToLocal(world) : world; };
  const auto* element = object->Find<Element>();
  Bounds box{toSpace(object->Position()), Vector3(0)};
  if (element) {
    Corners corners = element->WorldCorners();
    // Begun anew at a corner, because the object's position may lie outside its area and would
    // widen the box.
    box = {toSpace(corners[0]), Vector3(0)};
    for (Vector3 corner : corners) box.Encapsulate(toSpace(corner));
  }
  Vector3 start = box.Min(), size = box.Size();
  return {start.x, start.y, size.x, size.y};
}

// With the scene's hierarchy version it tells whether a remembered element above may be out of date.
int structureChanges = 0;

// The panel on the same object comes first, unless it is the one that asks. On each parent a
// widget is preferred to any other element.
Element* FindAbove(const Element* element) {
  auto* panel = element->Host()->Find<Panel>();
  if (panel && panel != element) return panel;
  for (const SceneObject* object = element->Host()->Parent(); object; object = object->Parent()) {
    if (auto* widget = object->Find<Widget>()) return widget;
    if (auto* other = object->Find<Element>()) return other;
  }
  return nullptr;
}

}  // namespace

int Element::StructureVersion() {
  // Both counters only need to grow: a change in either makes the sum a new one.
  return SceneObject::HierarchyVersion() + structureChanges;
}

void Element::StructureChanged() {
  ++structureChanges;
}

Element* Element::ElementAbove() const {
  int version = StructureVersion();
  // m_HasAbove tells a reference that has become empty from an answer that was none. The first is
  // looked up again, the second holds for this version.
  if (m_AboveVersion == version && (m_Above || !m_HasAbove)) return m_Above;
  m_AboveVersion = version;
  m_Above = FindAbove(this);
  m_HasAbove = m_Above;
  return m_Above;
}

ui::Panel* Element::Panel() const {
  // Begins with the element itself, so a panel finds itself here.
  for (auto* element = const_cast<Element*>(this); element; element = element->ElementAbove())
    if (ui::Panel* panel = element->AsPanel()) return panel;
  return nullptr;
}

int Element::DrawnLayer() const {
  ui::Panel* panel = Panel();
  // Everything a panel draws shares its layer. Only the panel itself, or an element without one,
  // compares its own layer with that of the element above.
  if (panel && panel != this) return panel->DrawnLayer();
  const Element* above = ElementAbove();
  return above ? Layers::Further(Host()->Layer(), above->DrawnLayer()) : Host()->Layer();
}

float Element::FinalAlpha() const {
  // An alpha of 0.5 below another of 0.5 gives 0.25.
  float alpha = Alpha();
  for (Element* above = ElementAbove(); above; above = above->ElementAbove()) alpha *= above->Alpha();
  return alpha;
}

void Element::AlphaChanged() {
  // The final alpha of the widgets below contains this one, so they all have to be drawn anew.
  for (Widget* widget : Host()->GetAllInTree<Widget>()) widget->MarkChanged();
}

Corners Element::LocalCorners() const {
  Rect area = Area();
  return {Vector3(area.X, area.Y, 0), Vector3(area.X, area.Top(), 0), Vector3(area.Right(), area.Top(), 0),
          Vector3(area.Right(), area.Y, 0)};
}

Corners Element::WorldCorners() const {
  Corners corners = LocalCorners();
  for (Vector3& corner : corners) corner = Host()->ToWorld(corner);
  return corners;
}

void Element::TieEdges(SceneObject* target, float left, float right, float bottom, float top) {
  // Fraction 0 is the left or lower edge of the target, 1 the right or upper one.
  LeftEdge = {target, 0, left};
  RightEdge = {target, 1, right};
  BottomEdge = {target, 0, bottom};
  TopEdge = {target, 1, top};
  StartFollowing();
}

void Element::TieEdge(Side side, SceneObject* target, float fraction, float offset) {
  Edge& edge = side == Side::Left     ? LeftEdge
               : side == Side::Right  ? RightEdge
               : side == Side::Bottom ? BottomEdge
                                      : TopEdge;
  edge = {target, fraction, offset};
  StartFollowing();
}

void Element::StartFollowing() {
  FollowEdges();
  // One that is off gets its place now, and is signed up by OnEnable later.
  if (IsOn()) ScreenUpdate::Get().Follow(this);
}

void Element::FollowEdges() {
  if (!HasTiedEdge()) return;
  const SceneObject* space = Host()->Parent();
  // Element and targets are all measured in the parent's space, which is also what SetAreaInParent
  // expects.
  Rect present = AreaIn(space, Host());
  float left = present.X, right = present.Right(), bottom = present.Y, top = present.Top();
  auto follow = [&](const Edge& edge, bool isHorizontal, float& side) {
    // A side without a target keeps its present place.
    if (!edge.Target) return;
    Rect target = AreaIn(space, edge.Target);
    // With a target from 100 to 300, a fraction of 0.5 and an offset of 10, the side comes to 210.
    side = edge.Offset + (isHorizontal ? target.X + target.Width * edge.Fraction
                                       : target.Y + target.Height * edge.Fraction);
  };
  follow(LeftEdge, true, left);
  follow(RightEdge, true, right);
  follow(BottomEdge, false, bottom);
  follow(TopEdge, false, top);

  // One tied side moves the element; two opposite ones stretch it.
  if (LeftEdge.Target && !RightEdge.Target) right = left + present.Width;
  // Tied to 210 on the right only, an element 50 wide begins at 160.
  if (RightEdge.Target && !LeftEdge.Target) left = right - present.Width;
  if (BottomEdge.Target && !TopEdge.Target) top = bottom + present.Height;
  if (TopEdge.Target && !BottomEdge.Target) bottom = top - present.Height;
  // Edges that have crossed give a size of 0, not a negative one.
  SetAreaInParent({left, bottom, std::max(right - left, 0.f), std::max(top - bottom, 0.f)});
}

void Element::OnCreate() {
  // A new component can be the element above for others although no object has moved, so the
  // hierarchy version alone wouldn't show it.
  StructureChanged();
}

void Element::OnEnable() {
  if (HasTiedEdge()) StartFollowing();
}

void Element::OnDisable() {
  ScreenUpdate::Get().Unfollow(this);
}

}  // namespace engine::ui
