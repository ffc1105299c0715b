/*
 * Appends quads to a mesh and measures the box around its vertices.
 */
#include "engine/draw/Geometry.h"

namespace engine {

// Adds no indices: where the geometry already has some, the new corners stay undrawn until indices
// name them.
void Geometry::AddQuad(const Rect& area, const Rect& uv, Color32 color) {
  Vertices.push_back({{area.X, area.Y, 0}, {uv.X, uv.Y}, color});
  Vertices.push_back({{area.X, area.Top(), 0}, {uv.X, uv.Top()}, color});
  Vertices.push_back({{area.Right(), area.Top(), 0}, {uv.Right(), uv.Top()}, color});
  Vertices.push_back({{area.Right(), area.Y, 0}, {uv.Right(), uv.Y}, color});
  MarkChanged();
}

engine::Bounds Geometry::Bounds() const {
  // The loop below starts from the first vertex, so there must be one.
  if (Vertices.empty()) return {};
  Vector3 min = Vertices[0].Position, max = min;
  for (const Vertex& vertex : Vertices) {
    min = glm::min(min, vertex.Position);
    max = glm::max(max, vertex.Position);
  }
  return engine::Bounds::FromCorners(min, max);
}

}  // namespace engine
