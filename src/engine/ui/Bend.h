#pragma once

#include "engine/ui/MeshEffect.h"

namespace engine::ui {

// Bends a text along a ribbon.
class Bend : public MeshEffect {
 public:
  // Of the circle that it lies on: the middle is above its ends, or below them when this is negative.
  float Radius = 1600;
  FIELDS(MeshEffect, Radius)

  void ChangeMesh(Triangles& triangles) override;
};

}  // namespace engine::ui
