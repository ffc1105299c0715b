#pragma once

#include "engine/core/Math.h"
#include "engine/core/Random.h"

namespace engine {
class Camera;
}

namespace game {

// Small operations on vectors, boxes and lists, beyond those of GLM and engine/core/Math.h.
class Extensions {
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using Bounds = engine::Bounds;

 public:
  // Whether all of it are whole numbers.
  static bool IsRound(Vector3 vector);
  // At most, or at least, that long. A vector without a direction can't be made longer.
  static Vector2 GetClampedMagnitude(Vector2 vector, float max);
  static Vector3 GetClampedMagnitude(Vector3 vector, float max);
  static Vector3 GetMinMagnitude(Vector3 vector, float min);

  // What two boxes share; of a negative size where they don't meet.
  static Bounds GetClamped(const Bounds& box, const Bounds& clampBounds);
  static bool Contains(const Bounds& box, const Bounds& other) {
    return box.Contains(other.Min()) && box.Contains(other.Max());
  }
  // Takes the unit cube around the origin to the box.
  static engine::Matrix4 GetMatrix(const Bounds& box) {
    return engine::FromPlacement(box.Center, engine::NoRotation, box.Size());
  }
  // Where a camera looks, without the way up or down.
  static Vector3 GetFlatDir(const engine::Camera& camera);

  // An element as often as its weight says, or none as often as `nullProbability` says.
  template <class List, class Probability>
  static auto GetRandomByProbability(const List& list, Probability probability, float nullProbability = 0) {
    auto weight = [&](const auto& element) {
      return std::max(0.f, static_cast<float>(probability(element)));
    };
    float total = nullProbability;
    for (const auto& element : list) total += weight(element);
    float remaining = total * engine::Random::Shared().NextFloat();
    for (const auto& element : list)
      if ((remaining -= weight(element)) <= 0) return element;
    return typename List::value_type();
  }
};

}  // namespace game
