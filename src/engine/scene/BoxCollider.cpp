#include "engine/scene/BoxCollider.h"

#include "engine/core/Class.h"

namespace engine {

REGISTER(BoxCollider)
REGISTER(BoxCollider2D)

namespace {

bool IsInsideFlat(Vector3 way, Vector2 size) {
  return std::abs(way.x) <= size.x / 2 && std::abs(way.y) <= size.y / 2;
}

}  // namespace

bool BoxCollider::Contains(Vector3 worldPoint) const {
  Vector3 way = Host()->ToLocal(worldPoint) - Center;
  return IsInsideFlat(way, Size) && std::abs(way.z) <= Size.z / 2;
}

bool BoxCollider::ContainsFlat(Vector3 worldPoint) const {
  return IsInsideFlat(Host()->ToLocal(worldPoint) - Center, Size);
}

bool BoxCollider2D::Contains(Vector2 worldPoint) const {
  Vector3 point = Host()->ToLocal({worldPoint, Host()->Position().z});
  return IsInsideFlat(point - Vector3(Offset, 0), Size);
}

}  // namespace engine
