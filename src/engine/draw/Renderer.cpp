/*
 * Does what all drawing components share. An enabled renderer stands in the draw list;
 * PrepareToDraw has the subclass fill its items in OnDraw, then gives each one its order, layer,
 * material and values. Order and layer come from the DrawGroup found in the parents, or else from
 * the object's own layer. Bounds and visibility are worked out from the geometry that the items
 * hold.
 */
#include "engine/draw/Renderer.h"

#include "engine/draw/Camera.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Shader.h"

namespace engine {

void Renderer::OnEnable() {
  // Gives subclasses that never set a count an item to fill.
  if (m_Items.empty()) SetItemCount(1);
  DrawList::Get().Add(this);
}

void Renderer::OnDisable() {
  DrawList::Get().Remove(this);
}

Renderer::~Renderer() {
  DestroyNow(m_OwnMaterial);
}

// Adds items first, because resize alone would fill up with null pointers. Items are held by
// pointer, so those that remain don't move when the list grows.
void Renderer::SetItemCount(int count) {
  while (static_cast<int>(m_Items.size()) < count) m_Items.push_back(std::make_unique<DrawItem>());
  m_Items.resize(count);
}

// --- Materials ---

Material* Renderer::SharedMaterial() const {
  // An empty list asks the subclass; an empty entry, or no answer from the subclass, leads to the
  // plain material.
  Material* material = SharedMaterials.empty() ? UsualMaterial() : SharedMaterials.front().Get();
  return material ? material : Material::Shared(engine::Shader::Plain().Name);
}

Material* Renderer::OwnMaterial() {
  if (!m_OwnMaterial) {
    m_OwnMaterial = SharedMaterial()->Copy();
    // Replaces the whole list, so all items draw with the copy from now on.
    SetSharedMaterial(m_OwnMaterial);
  }
  return m_OwnMaterial;
}

// --- Drawing ---

void Renderer::FindGroup() {
  int hierarchy = SceneObject::HierarchyVersion(), groups = DrawGroup::Version();
  // The search through the parents is repeated only when one of the two counters has moved.
  if (m_HierarchyVersion == hierarchy && m_GroupVersion == groups) return;
  m_HierarchyVersion = hierarchy;
  m_GroupVersion = groups;
  m_Group = Host()->FindInParents<DrawGroup>();
}

DrawOrder Renderer::Order() {
  FindGroup();
  // An explicit place wins over group, layer and sorting fields alike.
  if (Place) return *Place;
  DrawOrder order = m_Group ? m_Group->GroupOrder() : DrawOrder{.Layer = Layers::Place(Host()->Layer())};
  order.IsInFrontOfWidgets = m_Group != nullptr;
  if (!SortingLayer.empty()) order.SortingLayer = SortingLayerPlace(SortingLayer);
  order.SortingOrder = SortingOrder;
  order.Created = ObjectId();
  return order;
}

int Renderer::DrawnLayer() {
  FindGroup();
  return m_Group ? m_Group->GroupLayer() : Host()->Layer();
}

void Renderer::PrepareToDraw() {
  OnDraw();
  DrawOrder order = Order();
  int layer = DrawnLayer();
  Material* usual = SharedMaterials.empty() ? UsualMaterial() : nullptr;
  for (size_t i = 0; i < m_Items.size(); ++i) {
    DrawItem& item = *m_Items[i];
    // Keeps the items apart in the order of their index. With an explicit place they all share
    // that one.
    if (!Place) order.Depth = static_cast<int>(i);
    if (item.Order != order)
      item.Order = order;  // the draw list reads it at once, and would wait for a write
    item.Layer = layer;
    Material* material = usual;
    // With two materials and four items, items 1, 2 and 3 all take the second.
    if (!SharedMaterials.empty()) material = SharedMaterials[std::min(i, SharedMaterials.size() - 1)];
    if (item.Material != material) item.Material = material;
    // Points at this renderer's own block, so later changes to it show without another copy.
    item.Properties = Properties.IsEmpty() ? nullptr : &Properties;
  }
}

engine::Bounds Renderer::Bounds() const {
  engine::Bounds all;
  bool isFirst = true;
  for (const auto& item : m_Items) {
    // An empty item would draw the box towards the origin of its object.
    if (item->Geometry.Vertices.empty()) continue;
    engine::Bounds bounds = ToWorld(item->Geometry.Bounds());
    if (isFirst)
      all = bounds;
    else
      all.Encapsulate(bounds);
    isFirst = false;
  }
  return all;
}

engine::Bounds Renderer::ToWorld(const engine::Bounds& local) const {
  const Matrix4& placement = Host()->LocalToWorld();
  Vector3 extents(0);
  // Sums what each local axis adds to the world box, whatever its sign. Turned by 90 degrees about
  // z, extents of (2, 1, 0) become (1, 2, 0).
  for (int axis = 0; axis < 3; ++axis) extents += glm::abs(Vector3(placement[axis])) * local.Extents[axis];
  return {Host()->ToWorld(local.Center), extents};
}

bool Renderer::IsVisible() const {
  if (!IsOn()) return false;
  engine::Bounds bounds = Bounds();
  if (bounds.Extents == Vector3(0)) return false;
  int layer = m_Group ? m_Group->GroupLayer() : Host()->Layer();
  for (Camera* camera : Camera::All()) {
    // The shift comes before the "and": layer 5 is tested by bit 5 of the mask.
    if (!(camera->CullingMask >> layer & 1)) continue;
    Vector3 a = camera->WorldToViewport(bounds.Min()), b = camera->WorldToViewport(bounds.Max());
    // A turned camera can swap the two corners, so they are sorted before the comparison with the
    // view, which runs from 0 to 1.
    Vector3 min = glm::min(a, b), max = glm::max(a, b);
    if (max.x > 0 && min.x < 1 && max.y > 0 && min.y < 1 && max.z >= camera->Near && min.z <= camera->Far)
      return true;
  }
  return false;
}

}  // namespace engine
