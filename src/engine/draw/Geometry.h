#pragma once

#include <vector>

#include "engine/core/Math.h"

namespace engine {

struct Vertex {
  Vector3 Position{0};
  Vector2 UV{0};
  Color32 Color;
  // Light that is added where the texture is not dark; only the skeleton shader reads it. Its alpha may say
  // that of the texture only the shape counts, filled with the colour.
  Color32 Flash{0, 0, 0, 0};
  static constexpr uint8_t IsSilhouette = 128;
};

// Triangles that are kept between frames. They are transformed and uploaded again only after MarkChanged, or
// when their object has moved.
class Geometry {
 public:
  std::vector<Vertex> Vertices;
  // Three for each triangle. Without any, each four vertices are a quad: lower left, upper left, upper
  // right, lower right.
  std::vector<uint16_t> Indices;
  // For glows, one for each vertex: the part of the texture that its triangle may show, as (left, bottom,
  // right, top). Mostly empty.
  std::vector<Vector4> UVLimits;

  void Clear() {
    Vertices.clear();
    Indices.clear();
    UVLimits.clear();
    MarkChanged();
  }
  // Adds the corners in the order above.
  void AddQuad(const Rect& area, const Rect& uv, Color32 color);

  void MarkChanged() { ++m_Version; }
  int Version() const { return m_Version; }
  engine::Bounds Bounds() const;
  size_t IndexCount() const { return Indices.empty() ? Vertices.size() / 4 * 6 : Indices.size(); }

 private:
  int m_Version = 0;
};

// What is drawn of a panel's widgets. The edges fade over the softness. The region lies in the space of the
// panel's object, which may be turned or scaled.
struct ClipRegion {
  Vector2 Center{0};
  Vector2 Size{0};
  Vector2 Softness{0};
  Matrix4 WorldToPanel{1};
  // The region around this one: a scroll view in a scroll view. At most four in all count.
  const ClipRegion* Outer = nullptr;
};

}  // namespace engine
