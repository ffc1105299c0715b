/*
 * Copies a mesh into draw items, one for each sub-mesh, and does so again only when the mesh or
 * its version is another than last time. Each item gets its own compact list of vertices, since
 * its indices have just 16 bits.
 */
#include "engine/draw/MeshRenderer.h"

#include "engine/core/Class.h"

namespace engine {

REGISTER(MeshRenderer)

void MeshRenderer::OnDraw() {
  const engine::Mesh* mesh = Mesh;
  int id = mesh ? mesh->ObjectId() : 0, version = mesh ? mesh->Version() : 0;
  // The drawn version starts at -1, so the first call passes here even without a mesh.
  if (id == m_DrawnMesh && version == m_DrawnVersion) return;
  m_DrawnMesh = id;
  m_DrawnVersion = version;
  SetItemCount(mesh ? mesh->SubMeshCount() : 0);
  for (int part = 0; mesh && part < mesh->SubMeshCount(); ++part)
    Fill(Item(part).Geometry, mesh->Triangles(part));
}

// Each part gets the vertices that it uses, in the order in which its triangles name them.
void MeshRenderer::Fill(Geometry& geometry, const std::vector<int>& triangles) const {
  constexpr size_t MostVertices = 65536;  // that 16-bit indices can name
  const auto& vertices = Mesh->Vertices();
  const auto& uv = Mesh->UV();
  const auto& colors = Mesh->Colors();
  // For each vertex of the mesh, its place in the geometry, or -1 while it isn't there. Triangles
  // 5,7,9 and 9,7,2 become 0,1,2 and 2,1,3.
  std::vector<int> places(vertices.size(), -1);
  geometry.Clear();
  // Asks for room for three new vertices before each triangle, so no place exceeds 65535.
  for (size_t i = 0; i + 2 < triangles.size() && geometry.Vertices.size() + 3 <= MostVertices; i += 3) {
    auto isKnown = [&](int index) { return index >= 0 && index < static_cast<int>(vertices.size()); };
    // Skips the triangle before any corner is added, so the indices stay in threes.
    if (!std::all_of(&triangles[i], &triangles[i] + 3, isKnown)) continue;
    for (size_t corner = i; corner < i + 3; ++corner) {
      size_t index = triangles[corner];
      if (places[index] < 0) {
        places[index] = static_cast<int>(geometry.Vertices.size());
        geometry.Vertices.push_back({vertices[index], index < uv.size() ? uv[index] : Vector2(0),
                                     index < colors.size() ? colors[index] : Color32()});
      }
      geometry.Indices.push_back(static_cast<uint16_t>(places[index]));
    }
  }
}

}  // namespace engine
