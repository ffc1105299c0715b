/*
 * Keeps a widget's rectangle and look, and builds its draw item from them. Setters compare first
 * and then call MarkChanged, which queues the widget once with ScreenUpdate; Rebuild later fills
 * the geometry, lets callbacks and effects change it, and places it in the order of its panel.
 * Settle follows changes of the panel or the position without filling again. Depth, too, changes
 * only the order.
 */
#include "engine/ui/Widget.h"

#include "engine/core/Class.h"
#include "engine/core/Console.h"
#include "engine/draw/Layers.h"
#include "engine/draw/Material.h"
#include "engine/scene/SceneThread.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScreenUpdate.h"

namespace engine::ui {

namespace {

void Notify(const Event<>& event) {
  for (const auto& handler : event.Handlers()) Guarded([&] { handler(); });
}

}  // namespace

REGISTER(Widget)

void Widget::SetColor(engine::Color color) {
  if (m_Color == color) return;
  // Alpha also counts for what lies below in the hierarchy, so its change takes a wider path than
  // that of the other channels.
  bool isAlphaChanged = m_Color.A != color.A;
  m_Color = color;
  isAlphaChanged ? AlphaChanged() : MarkChanged();
}

void Widget::SetAlpha(float alpha) {
  SetColor(m_Color.WithAlpha(alpha));
}

void Widget::SetTint(engine::Color tint) {
  if (m_Tint == tint) return;
  m_Tint = tint;
  MarkChanged();
}

void Widget::SetSize(float width, float height) {
  width = std::max(width, 0.f);
  height = std::max(height, 0.f);
  if (m_Width == width && m_Height == height) return;
  m_Width = width;
  m_Height = height;
  MarkChanged();
}

void Widget::SetPivot(Vector2 pivot) {
  if (m_Pivot == pivot) return;
  // Moves the object by as much as the rectangle would jump. With a width of 100, going from pivot
  // 0.5 to 0 gives -50: the object goes to where the left edge was, and the edge stays. Scale and
  // rotation turn the step into the parent's space.
  Vector2 way = (pivot - m_Pivot) * Vector2(m_Width, m_Height);
  m_Pivot = pivot;
  Host()->SetLocalPosition(Host()->LocalPosition() +
                           Host()->LocalRotation() * (Vector3(way, 0) * Host()->LocalScale()));
  MarkChanged();
}

void Widget::SetDepth(int depth) {
  if (m_Depth == depth) return;
  m_Depth = depth;
  // A widget that is not in the list has nothing to reorder; Rebuild sets the order when it gets
  // drawn.
  if (m_PlaceInList >= 0) UpdateOrder();
}

void Widget::SetVisible(bool visible) {
  if (m_IsVisible == visible) return;
  m_IsVisible = visible;
  MarkChanged();
}

void Widget::SetDrawRegion(Vector4 region) {
  if (m_DrawRegion == region) return;
  m_DrawRegion = region;
  MarkChanged();
}

Rect Widget::Area() const {
  return {-m_Pivot.x * m_Width, -m_Pivot.y * m_Height, m_Width, m_Height};
}

Rect Widget::DrawnArea() const {
  // With a width of 200, the pivot in the middle and a region of (0, 0, 0.5, 1), the picture
  // starts at -100 and is 100 wide.
  Rect area = Area();
  return {area.X + m_DrawRegion.x * m_Width, area.Y + m_DrawRegion.y * m_Height,
          (m_DrawRegion.z - m_DrawRegion.x) * m_Width, (m_DrawRegion.w - m_DrawRegion.y) * m_Height};
}

Bounds Widget::BoundsIn(const SceneObject* space) const {
  Corners corners = WorldCorners();
  if (space)
    for (Vector3& corner : corners) corner = space->ToLocal(corner);
  // Starts at a corner, since empty bounds at the origin would always include the origin.
  Bounds bounds{corners[0], Vector3(0)};
  for (Vector3 corner : corners) bounds.Encapsulate(corner);
  return bounds;
}

// The area was measured in the world, which leaves traces. They must not add up from frame to frame.
void Widget::SetAreaInParent(const Rect& area) {
  constexpr float Trace = 0.01f;
  Vector2 scale = glm::abs(Host()->LocalScale());
  // The area is in the parent's units, so the scale is taken out: 100 at scale 2 is a width of 50.
  // A scale of 0 gives 0 instead of a division by zero.
  Vector2 size(scale.x > 0 ? area.Width / scale.x : 0, scale.y > 0 ? area.Height / scale.y : 0);
  if (glm::distance(size, {m_Width, m_Height}) > Trace) SetSize(size.x, size.y);
  Vector3 place(area.X + area.Width * m_Pivot.x, area.Y + area.Height * m_Pivot.y, Host()->LocalPosition().z);
  if (glm::distance(place, Host()->LocalPosition()) > Trace) Host()->SetLocalPosition(place);
}

void Widget::MakePixelPerfect() {
  SetSize(std::round(m_Width), std::round(m_Height));
  Host()->SetLocalPosition(glm::round(Host()->LocalPosition()));
}

bool Widget::AcceptsHit(Vector3 worldPoint) const {
  for (const auto& check : HitChecks.Handlers())
    if (!check(worldPoint)) return false;
  return true;
}

void Widget::SetMaterial(engine::Material* material) {
  if (m_Material == material) return;
  m_Material = material;
  MarkChanged();
}

Material* Widget::OwnMaterial() {
  // If another material was set since the copy was made, the old copy is destroyed and a new one
  // made from the present material.
  if (HasOwnMaterial()) return m_OwnMaterial;
  Destroy(m_OwnMaterial);
  m_OwnMaterial = m_Material ? m_Material->Copy() : new engine::Material("Unlit/Transparent Colored");
  SetMaterial(m_OwnMaterial);
  return m_OwnMaterial;
}

void Widget::OnAfterLoad() {
  if (IsOn()) AlphaChanged();
}

void Widget::OnDestroy() {
  Destroy(m_OwnMaterial);
}

// --- Drawing ---

DrawOrder Widget::Order() const {
  ui::Panel* panel = Panel();
  DrawOrder order = panel ? panel->GroupOrder() : DrawOrder{.Layer = Layers::Place(DrawnLayer())};
  order.Depth = m_Depth;
  order.Created = Host()->ObjectId();
  return order;
}

bool Widget::IsShown() const {
  return IsOn() && m_IsVisible && !IsTransparent();
}

void Widget::MarkChanged() {
  SceneThread::Check();
  // The flag keeps a widget from being queued twice. One that is off is not queued at all;
  // OnEnable marks it.
  if (m_IsChanged || !IsOn()) return;
  m_IsChanged = true;
  ScreenUpdate::Get().RebuildLater(this);
}

void Widget::OnEnable() {
  Element::OnEnable();
  MarkChanged();
}

void Widget::OnDisable() {
  Element::OnDisable();
  Clear();
}

void Widget::Rebuild() {
  // Cleared first, so that a change made by a callback during the rebuild queues the next one.
  m_IsChanged = false;
  m_Item.Geometry.Clear();
  if (!IsShown()) return Clear();
  Fill(m_Item.Geometry);
  OnPostFill(this, m_Item.Geometry.Vertices);
  Finish(m_Item.Geometry);
  ApplyEffects();
  // A callback may have switched it off or destroyed it.
  if (m_Item.Geometry.Vertices.empty() || !IsShown()) return Clear();

  // Must be compared before the item takes the new values.
  bool isMaterialChanged = m_Item.Texture != DrawnTexture() || m_Item.Material != m_Material;
  m_Item.Texture = DrawnTexture();
  m_Item.Material = m_Material;
  m_Item.Opacity = Opacity();
  m_Item.OnRender = nullptr;
  if (OnRender)
    m_Item.OnRender = {this, [this](engine::Material& material) { OnRender(material, m_Item.Order); }};
  m_DrawnAlpha = FinalAlpha();
  ScreenUpdate::Get().AddDrawn(this);
  UpdateOrder();
  // The listeners come last, when item, order and visibility already fit together.
  if (isMaterialChanged) Notify(OnMaterialChanged);
  Notify(OnVerticesChanged);
}

void Widget::ApplyEffects() {
  if (!Find<MeshEffect>()) return;
  Geometry& geometry = m_Item.Geometry;
  MeshEffect::Triangles triangles;
  // Cuts each quad into the triangles 0, 1, 2 and 2, 3, 0, since effects work on single corners.
  // An incomplete quad at the end is dropped.
  for (size_t corner = 0; corner + 3 < geometry.Vertices.size(); corner += 4)
    for (int offset : {0, 1, 2, 2, 3, 0}) {
      const Vertex& vertex = geometry.Vertices[corner + offset];
      triangles.push_back({.Position = vertex.Position, .Color = vertex.Color, .UV0 = vertex.UV});
    }
  for (MeshEffect* effect : Host()->GetAll<MeshEffect>())
    if (effect->IsOn()) effect->ChangeMesh(triangles);

  // Corners are no longer shared: a quad that no effect changed comes back with 6 vertices instead
  // of 4.
  geometry.Clear();
  auto hasLimits = [](const MeshEffect::Corner& corner) { return corner.UV1 != corner.UV2; };
  bool isAnyLimited = std::any_of(triangles.begin(), triangles.end(), hasLimits);
  for (const MeshEffect::Corner& corner : triangles) {
    geometry.Indices.push_back(static_cast<uint16_t>(geometry.Vertices.size()));
    geometry.Vertices.push_back({corner.Position, corner.UV0, corner.Color});
    // Limits are written for all vertices or for none, so that the two lists run in step. A corner
    // without its own gets the whole texture.
    if (isAnyLimited)
      geometry.UVLimits.push_back(hasLimits(corner) ? Vector4(corner.UV1, corner.UV2) : Vector4(0, 0, 1, 1));
  }
}

void Widget::Clear() {
  m_Item.Hide();
  m_DrawnBy = nullptr;
  ScreenUpdate::Get().RemoveDrawn(this);
}

void Widget::Settle(bool isHierarchyChanged) {
  if (isHierarchyChanged && FinalAlpha() != m_DrawnAlpha) MarkChanged();
  // A new panel or order needs the whole UpdateOrder. If only the clip region or the widget moved,
  // the view test is enough.
  if ((isHierarchyChanged && Panel() != m_DrawnBy) || (m_DrawnBy && m_DrawnBy->HasNewOrder()))
    UpdateOrder();
  else if (m_Item.Clip && (m_DrawnBy->HasNewRegion() || Host()->PlacementVersion() != m_DrawnPlacement))
    ShowIfInView();
}

// The clip must be set before ShowIfInView, which tests against it.
void Widget::UpdateOrder() {
  m_DrawnBy = Panel();
  m_Item.Order = Order();
  m_Item.Layer = DrawnLayer();
  m_Item.Clip = m_DrawnBy ? m_DrawnBy->Region() : nullptr;
  ShowIfInView();
}

// Most of a long list is clipped away: that costs nothing while it is out of view.
void Widget::ShowIfInView() {
  // Remembered so that Settle tests again only after a move.
  m_DrawnPlacement = Host()->PlacementVersion();
  IsInView() ? m_Item.Show(Host()) : m_Item.Hide();
}

bool Widget::IsInView() const {
  constexpr float forEffects = 40;  // outlines and post-fill callbacks may reach beyond the widget
  Rect area = Area();
  // Out of view of one region is enough, so the outer ones are asked too. Without a clip the
  // widget is always in view.
  for (const ClipRegion* region = m_Item.Clip; region; region = region->Outer) {
    Matrix4 toPanel = region->WorldToPanel * Host()->LocalToWorld();
    Vector2 center = Vector2(toPanel * Vector4(area.Center(), 0, 1));
    // The absolute axes cover a rotated widget. The full width is taken, not half, so the test
    // errs towards drawing: a widget 100 wide in a region 400 wide is hidden once the centres are
    // more than 100 + 200 + 40 = 340 apart.
    Vector2 reach = glm::abs(Vector2(toPanel[0])) * area.Width + glm::abs(Vector2(toPanel[1])) * area.Height;
    Vector2 way = glm::abs(center - region->Center);
    if (way.x > reach.x + region->Size.x / 2 + forEffects ||
        way.y > reach.y + region->Size.y / 2 + forEffects)
      return false;
  }
  return true;
}

}  // namespace engine::ui
