#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

// A box that can be asked for the points in it. Nothing collides or falls.
class BoxCollider : public Component {
 public:
  // In the object's own space. On a widget, a box without a size covers the widget.
  Vector3 Center{0};
  Vector3 Size{0};
  FIELDS(Component, Center, Size)

  Vector3 WorldSize() const { return Size * glm::abs(Host()->WorldScale()); }
  bool Contains(Vector3 worldPoint) const;
  // Leaves depth out, as one who looks along the z axis does.
  bool ContainsFlat(Vector3 worldPoint) const;
};

// The same for flat scenes.
class BoxCollider2D : public Component {
 public:
  Vector2 Offset{0};
  Vector2 Size{0};
  FIELDS(Component, Offset, Size)

  Vector2 WorldSize() const { return Size * glm::abs(Vector2(Host()->WorldScale())); }
  bool Contains(Vector2 worldPoint) const;
};

}  // namespace engine
