/*
 * Relates a box given in an object's own space to the world. WorldBounds carries the box out,
 * while Contains and Covers carry the point in, so a turned box needs no test of its own. Nothing
 * is cached here: Box() and the placement are read at each question.
 */
#include "engine/scene/BoxCollider.h"

#include "engine/core/Class.h"

namespace engine {

REGISTER(BoxCollider)
REGISTER(BoxCollider2D)

engine::Bounds Collider::WorldBounds() const {
  engine::Bounds box = Box();
  const Matrix4& placement = Host()->LocalToWorld();
  Vector3 extents(0);
  // Each axis of the turned box adds its absolute share: extents (1, 0.5) turned a quarter about z
  // become (0.5, 1).
  for (int axis = 0; axis < 3; ++axis) extents += glm::abs(Vector3(placement[axis]) * box.Extents[axis]);
  return {Host()->ToWorld(box.Center), extents};
}

bool Collider::Contains(Vector3 worldPoint) const {
  return IsOn() && Box().Contains(Host()->ToLocal(worldPoint));
}

bool Collider::Covers(Vector2 worldPoint) const {
  if (!IsOn()) return false;
  engine::Bounds box = Box();
  Vector3 point = Host()->ToLocal(Vector3(worldPoint, Host()->ToWorld(box.Center).z));
  if (std::abs(point.x - box.Center.x) > box.Extents.x || std::abs(point.y - box.Center.y) > box.Extents.y)
    return false;
  // A card that turns is seen from its edge for a moment. Then any point seems to lie on it.
  const Vector3 scale = Host()->WorldScale();
  return scale.x != 0 && scale.y != 0;
}

engine::Bounds BoxCollider::Box() const {
  if (m_Size != Vector3(0)) return {m_Center, m_Size * 0.5f};
  auto* owner = Find<AreaOwner>();
  Rect area = owner ? owner->Area() : Rect(-0.5f, -0.5f, 1, 1);
  return {m_Center + Vector3(area.Center(), 0), Vector3(area.Width, area.Height, 1) * 0.5f};
}

}  // namespace engine
