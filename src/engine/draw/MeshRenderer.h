#pragma once

#include "engine/draw/Mesh.h"
#include "engine/draw/Renderer.h"

namespace engine {

// Shows a mesh, each of its parts with a material of its own.
class MeshRenderer : public Renderer {
 public:
  Ref<engine::Mesh> Mesh;
  FIELDS(Renderer, Mesh)

 protected:
  void OnDraw() override;

 private:
  void Fill(Geometry& geometry, const std::vector<int>& triangles) const;

  int m_DrawnMesh = 0;  // its id
  int m_DrawnVersion = -1;
};

}  // namespace engine
