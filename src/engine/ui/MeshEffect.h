#pragma once

#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine::ui {

// Changes the mesh of the widget on the same object whenever that is built: for glows and decorations.
class MeshEffect : public Component {
 public:
  struct Corner {
    Vector3 Position{0};
    Vector3 Normal{0, 0, -1};
    Vector4 Tangent{1, 0, 0, -1};
    Color32 Color;
    Vector2 UV0{0};
    // With different values, the triangle shows only the part of the texture between them.
    Vector2 UV1{0}, UV2{0};
  };
  // Three corners for each.
  using Triangles = std::vector<Corner>;
  virtual void ChangeMesh(Triangles& triangles) = 0;

  void OnEnable() override { MarkChanged(); }
  void OnDisable() override { MarkChanged(); }

 protected:
  // Has the mesh built again.
  void MarkChanged();
};

}  // namespace engine::ui
