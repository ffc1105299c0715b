/*
 * Implements the vector, box and camera helpers as pure functions that return new values.
 */
#include "foundation/older/Extensions.h"

#include "engine/draw/Camera.h"

namespace game {

using engine::Bounds;
using engine::Vector2;
using engine::Vector3;

bool Extensions::IsRound(Vector3 vector) {
  // fmod keeps the sign, so -2.5 leaves -0.5, which is not 0 either.
  return std::fmod(vector.x, 1.f) == 0 && std::fmod(vector.y, 1.f) == 0 && std::fmod(vector.z, 1.f) == 0;
}

Vector2 Extensions::GetClampedMagnitude(Vector2 vector, float max) {
  // Comparing squares spares the root. With a max of 2, (3, 4) has 25 > 4 and becomes (1.2, 1.6).
  return glm::dot(vector, vector) > max * max ? engine::Normalized(vector) * max : vector;
}

Vector3 Extensions::GetClampedMagnitude(Vector3 vector, float max) {
  return glm::dot(vector, vector) > max * max ? engine::Normalized(vector) * max : vector;
}

Vector3 Extensions::GetMinMagnitude(Vector3 vector, float min) {
  return glm::dot(vector, vector) < min * min ? engine::Normalized(vector) * min : vector;
}

Bounds Extensions::GetClamped(const Bounds& box, const Bounds& clampBounds) {
  return Bounds::FromCorners(glm::max(box.Min(), clampBounds.Min()), glm::min(box.Max(), clampBounds.Max()));
}

Vector3 Extensions::GetFlatDir(const engine::Camera& camera) {
  // The result isn't normalized again: a camera that looks 60 degrees down gives a length of 0.5.
  Vector3 forward = camera.Host()->Rotation() * Vector3(0, 0, 1);
  return {forward.x, 0, forward.z};
}

}  // namespace game
