#pragma once

#include <vector>

#include "engine/core/Random.h"

namespace game {

// The game's shared random source. The rules of a battle, which must be repeatable, use
// engine::Battle::Random().
class RandomUtil {
 public:
  // From 0 to below 1.
  static double NextDouble();
  // From min, or 0, to below max.
  static int Next(int max);
  static int Next(int min, int max);
  static float Next(float min, float max);
  static float Range(float min, float max) { return Next(min, max); }

  // See engine::Random::Pick.
  template <class List>
  static auto RandomValue(const List& list) {
    return engine::Random::Shared().Pick(list);
  }
  template <class List>
  static auto RandomValue(const List& list, const std::vector<float>& weights) {
    return engine::Random::Shared().Pick(list, weights);
  }
};

}  // namespace game
