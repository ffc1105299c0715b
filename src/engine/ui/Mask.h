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
  void SetWindow(const Rect& window);

  void ChangeMesh(Triangles& triangles) override;
};

// Shows the widget like a clock, for a shade over what is not ready yet.
class RadialFill : public MeshEffect {
 public:
  // How much of it is left, 0..1. While it falls, the edge runs clockwise from the top.
  float Value() const { return m_Value; }
  void SetValue(float value);
  FIELDS(MeshEffect, m_Value)

  void ChangeMesh(Triangles& triangles) override;

 private:
  float m_Value = 1;
};

}  // namespace engine::ui
