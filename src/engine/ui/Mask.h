#pragma once

#include "engine/ui/MeshEffect.h"

namespace engine::ui {

// Shows only a part of the widget on its object: a portrait in its frame.
class Mask : public MeshEffect {
 public:
  // In the object's space. Without a size it is the widget's own area.
  Rect Window{0, 0, 0, 0};
  // Of the corners. Half the window's size makes a disc.
  float Radius = 0;
  FIELDS(MeshEffect, Window, Radius)

  void ChangeMesh(Triangles& triangles) override;
};

// Shows the widget like a clock: the part of a full turn from the top, clockwise. For waiting times.
class RadialFill : public MeshEffect {
 public:
  // 0..1
  float Value() const { return m_Value; }
  void SetValue(float value);
  FIELDS(MeshEffect, m_Value)

  void ChangeMesh(Triangles& triangles) override;

 private:
  float m_Value = 1;
};

}  // namespace engine::ui
