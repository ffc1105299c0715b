/*
 * Passes draws on to the engine's shared generator, and stretches a fraction over the range for
 * floats.
 */
#include "foundation/RandomUtil.h"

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

// In double, so that the difference of two large floats can't overflow.
float RandomUtil::Next(float min, float max) {
  return static_cast<float>(min + NextDouble() * (static_cast<double>(max) - min));
}

}  // namespace game
