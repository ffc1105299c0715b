/*
 * Changes or builds meshes: turns faces, makes a mesh from a sprite, and stores smoothed normals
 * as tangents. The smoothing is written once, as a routine, which SoftNormalsInTangents runs
 * through at one go.
 */
#include "foundation/MeshExtensions.h"

#include "engine/draw/Atlas.h"

namespace game {

using engine::Mesh;
using engine::Vector3;
using engine::Vector4;

void MeshExtensions::Invert(Mesh* mesh) {
  std::vector<int> triangles = mesh->Triangles();
  // Swapping two corners reverses the winding: (0, 1, 2) becomes (1, 0, 2).
  for (size_t corner = 0; corner + 2 < triangles.size(); corner += 3)
    std::swap(triangles[corner], triangles[corner + 1]);
  mesh->SetTriangles(std::move(triangles));
}

Mesh* MeshExtensions::GetMesh(const engine::Sprite* sprite) {
  std::vector<Vector3> vertices;
  for (engine::Vector2 vertex : sprite->Vertices()) vertices.emplace_back(vertex, 0);
  auto* mesh = new Mesh;
  mesh->IsDynamic = true;
  mesh->SetVertices(std::move(vertices));
  mesh->SetUV(sprite->TextureCoordinates());
  mesh->SetTriangles({sprite->Triangles().begin(), sprite->Triangles().end()});
  return mesh;
}

void MeshExtensions::SoftNormalsInTangents(Mesh* mesh) {
  engine::Routine steps = SoftNormalsInTangetsEnumerator(mesh);
  while (steps.Advance()) continue;
}

engine::Routine MeshExtensions::SoftNormalsInTangetsEnumerator(engine::Ref<Mesh> mesh) {
  // Copies, since the routine pauses between frames and must go on with the same data.
  const std::vector<Vector3> vertices = mesh->Vertices();
  const std::vector<int> triangles = mesh->Triangles();
  std::map<std::array<float, 3>, Vector3> normals;  // by position, as long as the area that they stand for
  auto normalAt = [&](const Vector3& position) -> Vector3& {
    return normals.try_emplace({position.x, position.y, position.z}, 0.f).first->second;
  };
  for (size_t corner = 0; corner + 2 < triangles.size(); corner += 3) {
    const Vector3 corners[] = {vertices.at(triangles[corner]), vertices.at(triangles[corner + 1]),
                               vertices.at(triangles[corner + 2])};
    // Half the cross product is as long as the triangle's area, so large faces weigh more: legs of
    // 2 and 3 at a right angle give length 3.
    Vector3 normal = glm::cross(corners[1] - corners[0], corners[2] - corners[0]) * 0.5f;
    // A triangle without area has no direction to add, and needs no frame of its own.
    if (normal == Vector3(0)) continue;
    for (const Vector3& position : corners) normalAt(position) += normal;
    co_await engine::NextFrame();
  }
  std::vector<Vector4> tangents;
  // Vertices at exactly the same position find the same sum, and so get the same tangent.
  for (const Vector3& position : vertices) tangents.emplace_back(engine::Normalized(normalAt(position)), 0);
  mesh->SetTangents(std::move(tangents));
}

}  // namespace game
