#pragma once

#include "engine/scene/Component.h"

namespace engine {

// A box around its object that can be asked what it covers: the body of a unit, the touch area of a button.
// Nothing collides or falls. The answers hold for the object's place at the moment of asking.
class Collider : public Component {
 public:
  // In the object's own space.
  virtual engine::Bounds Box() const = 0;

  // The upright box around it in the world.
  engine::Bounds WorldBounds() const;
  Vector3 WorldSize() const { return WorldBounds().Size(); }

  // A collider that is off contains nothing.
  virtual bool Contains(Vector3 worldPoint) const;
  // Seen along z, however deep the point lies.
  bool Covers(Vector2 worldPoint) const;
};

// A component that takes up an area of its object's space: a widget.
class AreaOwner {
 public:
  virtual Rect Area() const = 0;

 protected:
  ~AreaOwner() = default;
};

// Without a size of its own it covers the widget on its object, or else 1 unit each way.
class BoxCollider : public Collider {
 public:
  Vector3 Center() const { return Box().Center; }
  Vector3 Size() const { return Box().Size(); }
  void SetCenter(Vector3 center) { m_Center = center; }
  void SetSize(Vector3 size) { m_Size = size; }
  FIELDS(Component, m_Center, m_Size)

  engine::Bounds Box() const override;

 private:
  Vector3 m_Center{0};
  Vector3 m_Size{0};
};

class BoxCollider2D : public Collider {
 public:
  Vector2 Offset{0};
  Vector2 Size{1};
  FIELDS(Component, Offset, Size)

  engine::Bounds Box() const override { return {Vector3(Offset, 0), Vector3(Size * 0.5f, 0)}; }
  bool Contains(Vector3 worldPoint) const override { return Covers(Vector2(worldPoint)); }
};

}  // namespace engine
