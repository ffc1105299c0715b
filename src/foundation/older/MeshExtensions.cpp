/*
 * Builds and alters triangle meshes: flipped faces, a rectangle for a sprite, and smoothed normals
 * stored as tangents. The smoothing is a routine that handles one triangle per frame;
 * SoftNormalsInTangents drives the same routine to its end at once.
 */
#include "foundation/older/MeshExtensions.h"

#include "engine/draw/Atlas.h"
#include "foundation/older/ListPool.h"

namespace game {

using engine::Vector3;
using engine::Vector4;

void MeshExtensions::Invert(Mesh& mesh) {
  // Swapping two corners reverses the winding: 0, 1, 2 becomes 1, 0, 2.
  for (size_t corner = 0; corner + 2 < mesh.Triangles.size(); corner += 3)
    std::swap(mesh.Triangles[corner], mesh.Triangles[corner + 1]);
}

Mesh MeshExtensions::GetMesh(const engine::Sprite& sprite) {
  const engine::Rect area = sprite.Area(), uv = sprite.UV();
  return {.Vertices = {{area.X, area.Y, 0},
                       {area.X, area.Top(), 0},
                       {area.Right(), area.Top(), 0},
                       {area.Right(), area.Y, 0}},
          .UV = {{uv.X, uv.Y}, {uv.X, uv.Top()}, {uv.Right(), uv.Top()}, {uv.Right(), uv.Y}},
          .Triangles = {0, 1, 2, 0, 2, 3}};
}

void MeshExtensions::SoftNormalsInTangents(const std::shared_ptr<Mesh>& mesh) {
  engine::Routine steps = SoftNormalsInTangetsEnumerator(mesh);
  while (steps.Advance()) continue;
}

// The mesh is read anew after each wait, so its vertices and triangles have to stay unchanged
// until the end.
engine::Routine MeshExtensions::SoftNormalsInTangetsEnumerator(std::shared_ptr<Mesh> mesh) {
  std::map<std::array<float, 3>, Vector3> normals;  // by position, as long as the area that they stand for
  auto normalAt = [&](const Vector3& position) -> Vector3& {
    return normals.try_emplace({position.x, position.y, position.z}, 0.f).first->second;
  };
  for (size_t corner = 0; corner + 2 < mesh->Triangles.size(); corner += 3) {
    Vector3 corners[3];
    for (size_t i = 0; i < 3; ++i) corners[i] = mesh->Vertices.at(mesh->Triangles[corner + i]);
    // Half the cross product is as long as the triangle's area, so large faces weigh more. Corners
    // (0, 0, 0), (2, 0, 0) and (0, 2, 0) give (0, 0, 2).
    Vector3 normal = glm::cross(corners[1] - corners[0], corners[2] - corners[0]) * 0.5f;
    if (normal == Vector3(0)) continue;
    for (const Vector3& position : corners) normalAt(position) += normal;
    co_await engine::NextFrame();
  }
  auto tangents = ListPool<Vector4>::GetList(static_cast<int>(mesh->Vertices.size()));
  for (const Vector3& position : mesh->Vertices)
    tangents.emplace_back(engine::Normalized(normalAt(position)), 0);
  // The mesh keeps its old tangents until this swap, and their memory then goes to the pool.
  std::swap(mesh->Tangents, tangents);
  ListPool<Vector4>::ReturnList(std::move(tangents));
}

}  // namespace game
