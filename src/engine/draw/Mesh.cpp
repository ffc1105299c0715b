/*
 * Replaces the lists of a mesh as a whole and raises its version each time, which is how
 * MeshRenderer learns that its copy is out of date.
 */
#include "engine/draw/Mesh.h"

namespace engine {

void Mesh::SetVertices(std::vector<Vector3> vertices) {
  m_Vertices = std::move(vertices);
  ++m_Version;
}

void Mesh::SetTangents(std::vector<Vector4> tangents) {
  m_Tangents = std::move(tangents);
  ++m_Version;
}

void Mesh::SetUV(std::vector<Vector2> uv) {
  m_UV = std::move(uv);
  ++m_Version;
}

void Mesh::SetColors(std::vector<Color32> colors) {
  m_Colors = std::move(colors);
  ++m_Version;
}

void Mesh::SetTriangles(std::vector<int> triangles, int subMesh) {
  if (subMesh < 0) throw OutOfRange("a mesh has no part " + std::to_string(subMesh), "subMesh");
  // Parts skipped on the way stay empty: setting part 2 of a new mesh leaves part 1 without
  // triangles.
  if (subMesh >= SubMeshCount()) m_Triangles.resize(subMesh + 1);
  m_Triangles[subMesh] = std::move(triangles);
  ++m_Version;
}

void Mesh::Clear() {
  m_Vertices.clear();
  m_Tangents.clear();
  m_UV.clear();
  m_Colors.clear();
  // One empty part remains, as in a new mesh, so part 0 can still be read.
  m_Triangles.assign(1, {});
  ++m_Version;
}

engine::Bounds Mesh::Bounds() const {
  if (m_Vertices.empty()) return {};
  // Starts at a vertex, because a box begun at the origin would include the origin as well.
  engine::Bounds bounds{m_Vertices[0], Vector3(0)};
  for (Vector3 vertex : m_Vertices) bounds.Encapsulate(vertex);
  return bounds;
}

}  // namespace engine
