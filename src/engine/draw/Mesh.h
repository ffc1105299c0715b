#pragma once

#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Object.h"

namespace engine {

// Triangles as an asset. Read and written as a whole: change a copy of a list, then set it.
class Mesh final : public Object {
 public:
  const std::vector<Vector3>& Vertices() const { return m_Vertices; }
  void SetVertices(std::vector<Vector3> vertices);
  const std::vector<Vector4>& Tangents() const { return m_Tangents; }
  void SetTangents(std::vector<Vector4> tangents);
  const std::vector<Vector2>& UV() const { return m_UV; }
  void SetUV(std::vector<Vector2> uv);
  // White where none are set.
  const std::vector<Color32>& Colors() const { return m_Colors; }
  void SetColors(std::vector<Color32> colors);

  // Three indices for each triangle. Each sub-mesh is drawn with a material of its own.
  int SubMeshCount() const { return static_cast<int>(m_Triangles.size()); }
  const std::vector<int>& Triangles(int subMesh = 0) const { return m_Triangles.at(subMesh); }
  void SetTriangles(std::vector<int> triangles, int subMesh = 0);

  void Clear();
  engine::Bounds Bounds() const;

  // Expected to change often.
  bool IsDynamic = false;
  // Grows with each change.
  int Version() const { return m_Version; }

 private:
  std::vector<Vector3> m_Vertices;
  std::vector<Vector4> m_Tangents;
  std::vector<Vector2> m_UV;
  std::vector<Color32> m_Colors;
  std::vector<std::vector<int>> m_Triangles{1};
  int m_Version = 0;
};

}  // namespace engine
