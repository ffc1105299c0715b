#include "foundation/RandomUtil.h"

#include "engine/core/Exceptions.h"
#include "engine/core/Random.h"

namespace game {

using engine::Random;

double RandomUtil::NextDouble() {
  return Random::Shared().NextDouble();
}

int RandomUtil::Next(int max) {
  return Random::Shared().Next(max);
}

int RandomUtil::Next(int min, int max) {
  return Random::Shared().Next(min, max);
}

float RandomUtil::Next(float min, float max) {
  return static_cast<float>(min + NextDouble() * (static_cast<double>(max) - min));
}

float RandomUtil::RangeNormalized(float min, float max) {
  return min + (max - min) * static_cast<float>(NextDouble() * NextDouble());
}

size_t RandomUtil::PickIndex(size_t count, const std::vector<float>& weights) {
  if (count == 1) return 0;
  if (weights.size() != count) throw engine::ArgumentError("Mismatched count and length.", "weights");
  size_t choice = 0;
  float sum = 0;
  for (size_t i = 0; i < count; ++i) {
    if (!(weights[i] > 0)) continue;
    sum += weights[i];
    if (weights[i] >= sum * static_cast<float>(NextDouble())) choice = i;
  }
  return choice;
}

}  // namespace game
