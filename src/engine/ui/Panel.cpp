/*
 * Works out in which order a panel's widgets are drawn and what clips them. The setters only store
 * the clip region and the order; once a frame ScreenUpdate calls Refresh, which compares the
 * present state with what was last drawn and leaves flags for what is new. A panel without
 * clipping borrows the region of the nearest clipping panel above. Pointers to m_Region are
 * therefore held by other panels and by widgets, and a panel has to leave ScreenUpdate before it
 * goes.
 */
#include "engine/ui/Panel.h"

#include "engine/core/Class.h"
#include "engine/draw/Layers.h"
#include "engine/ui/Root.h"
#include "engine/ui/ScreenUpdate.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

REGISTER(Panel)

namespace {

// The move that brings a span into another one, or a larger span over it.
float OffsetIntoSpan(float start, float end, float areaStart, float areaEnd) {
  // A span of 0..10 and an area of 20..50 give 20 and 40, and the one nearer to zero, 20, is
  // taken. A span of 0..100 gives 20 and -50: it covers the area already, so the result is 0.
  float atStart = areaStart - start, atEnd = areaEnd - end;
  return glm::clamp(0.f, std::min(atStart, atEnd), std::max(atStart, atEnd));
}

Panel* PanelAbove(const Panel* panel) {
  Element* above = panel->ElementAbove();
  return above ? above->Panel() : nullptr;
}

}  // namespace

Vector2 OffsetInto(const Rect& box, const Rect& area) {
  return {OffsetIntoSpan(box.X, box.Right(), area.X, area.Right()),
          OffsetIntoSpan(box.Y, box.Top(), area.Y, area.Top())};
}

void Panel::SetAlpha(float alpha) {
  if (m_Alpha == alpha) return;
  m_Alpha = alpha;
  AlphaChanged();
}

void Panel::SetClipRegion(Vector2 center, Vector2 size) {
  m_ClipCenter = center;
  m_ClipSize = size;
}

void Panel::SetClipOffset(Vector2 offset) {
  if (m_ClipOffset == offset) return;
  m_ClipOffset = offset;
  OnClipMoved(this);
}

Rect Panel::Area() const {
  // Without clipping the area is centred on the panel's own origin, and the stored centre and
  // offset don't count.
  Vector2 size = ViewSize(), center = m_IsClipping ? m_ClipCenter + m_ClipOffset : Vector2(0);
  return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
}

Vector2 Panel::ViewSize() const {
  if (m_IsClipping) return m_ClipSize;
  auto* root = Host()->FindInParents<Root>();
  if (!root) return Root::ScreenSize();
  // A panel at twice the root's scale sees half as many of its own units. The lower limit keeps a
  // scale of zero from dividing by zero.
  Vector2 scale = Host()->WorldScale() / root->Host()->WorldScale();
  return root->ActiveSize() / glm::max(glm::abs(scale), Vector2(0.0001f));
}

void Panel::SetAreaInParent(const Rect& area) {
  m_ClipSize = {area.Width, area.Height};
  // Puts the centre of the clip region, not the object's origin, on the centre of the area; the
  // scroll offset stays as it is.
  Host()->SetLocalPosition({area.Center() - m_ClipCenter - m_ClipOffset, Host()->LocalPosition().z});
}

bool Panel::IsInsideClip(Vector3 worldPoint) const {
  if (m_IsClipping && !Area().Contains(Vector2(Host()->ToLocal(worldPoint)))) return false;
  Panel* above = PanelAbove(this);
  return !above || above->IsInsideClip(worldPoint);
}

// --- Drawing ---

DrawOrder Panel::GroupOrder() const {
  // A sorted panel takes depth and id from the first panel above that has no sorting order, or
  // from the topmost one, so that it is placed together with that panel.
  const Panel* place = this;
  DrawOrder order;
  if (m_SortingOrder != 0) {
    order.IsInFrontOfWidgets = true;
    order.SortingOrder = m_SortingOrder;
    while (place->m_SortingOrder != 0 && PanelAbove(place)) place = PanelAbove(place);
  }
  order.PanelDepth = place->m_Depth;
  order.Panel = place->ObjectId();
  order.Layer = Layers::Place(GroupLayer());
  order.SortingLayer = SortingLayerPlace("");
  return order;
}

const ClipRegion* Panel::Region() const {
  if (m_IsClipping) return &m_Region;
  Panel* above = PanelAbove(this);
  return above ? above->Region() : nullptr;
}

void Panel::OnEnable() {
  Element::OnEnable();
  ScreenUpdate::Get().Add(this);
  AlphaChanged();
}

void Panel::OnDisable() {
  Element::OnDisable();
  StructureChanged();
  ScreenUpdate::Get().Remove(this);
  AlphaChanged();
}

void Panel::OnDestroy() {
  ScreenUpdate::Get().Remove(this);
}

void Panel::OnAfterLoad() {
  if (IsOn()) AlphaChanged();
}

void Panel::Refresh() {
  ClipRegion region{m_ClipCenter + m_ClipOffset, m_ClipSize, m_ClipSoftness, Host()->WorldToLocal()};
  Panel* above = PanelAbove(this);
  region.Outer = above ? above->Region() : nullptr;
  m_HasNewRegion = region.Center != m_Region.Center || region.Size != m_Region.Size ||
                   region.WorldToPanel != m_Region.WorldToPanel || region.Outer != m_Region.Outer;
  // Copied into the same member, so pointers to it stay valid. A moved region therefore shows up
  // in m_HasNewRegion, while a switch to another panel's region shows up as a new order.
  m_Region = region;

  DrawOrder order = GroupOrder();
  int layer = GroupLayer();
  m_HasNewOrder = order != m_DrawnOrder || layer != m_DrawnLayer || Region() != m_DrawnRegion;
  m_DrawnOrder = order;
  m_DrawnLayer = layer;
  m_DrawnRegion = Region();
}

}  // namespace engine::ui
