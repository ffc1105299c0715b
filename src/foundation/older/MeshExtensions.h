#pragma once

#include <memory>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Routine.h"

namespace engine {
class Sprite;
}

namespace game {

// A surface made of triangles, each of which names three of the vertices.
struct Mesh {
  std::vector<engine::Vector3> Vertices;
  std::vector<engine::Vector4> Tangents;
  std::vector<engine::Vector2> UV;
  std::vector<int> Triangles;
};

class MeshExtensions {
 public:
  // Turns its faces around.
  static void Invert(Mesh& mesh);
  static Mesh GetMesh(const engine::Sprite& sprite);

  // Gives each vertex, as its tangent, the direction in which the surface around its position looks: the same
  // for all vertices there, so that outlines don't tear at hard edges.
  static void SoftNormalsInTangents(const std::shared_ptr<Mesh>& mesh);
  // Gives them in small steps.
  static engine::Routine SoftNormalsInTangetsEnumerator(std::shared_ptr<Mesh> mesh);
};

}  // namespace game
