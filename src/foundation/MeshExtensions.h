#pragma once

#include "engine/core/Routine.h"
#include "engine/draw/Mesh.h"

namespace engine {
class Sprite;
}

namespace game {

class MeshExtensions {
 public:
  // Turns the faces of the first part around.
  static void Invert(engine::Mesh* mesh);
  // The caller owns it.
  static engine::Mesh* GetMesh(const engine::Sprite* sprite);

  // Gives each vertex, as its tangent, the direction in which the surface around its position looks: the same
  // for all vertices there, so that outlines don't tear at hard edges.
  static void SoftNormalsInTangents(engine::Mesh* mesh);
  // The same in small steps.
  static engine::Routine SoftNormalsInTangetsEnumerator(engine::Ref<engine::Mesh> mesh);
};

}  // namespace game
