/*
 * Advances one 64-bit state by a fixed step per draw and mixes it into bits, of which the callers
 * use the high ones. PickIndex draws once for each weight above 0, so the weights also decide
 * where the sequence stands afterwards.
 */
#include "engine/core/Random.h"

#include <unistd.h>

#include "engine/core/Exceptions.h"
#include "engine/core/Static.h"

namespace engine {

Random::Random()
    : m_State(static_cast<uint64_t>(std::chrono::steady_clock::now().time_since_epoch().count())) {
  // Without it the clock must do.
  [[maybe_unused]] int failed = getentropy(&m_State, sizeof m_State);
}

Random::Random(uint64_t seed) : m_State(seed) {}

Random& Random::Shared() {
  static Static<Random> shared;
  return *shared;
}

// SplitMix64: small, quick, and any seed is a good one.
uint64_t Random::NextBits() {
  uint64_t bits = m_State += 0x9E3779B97F4A7C15;
  bits = (bits ^ bits >> 30) * 0xBF58476D1CE4E5B9;
  bits = (bits ^ bits >> 27) * 0x94D049BB133111EB;
  return bits ^ bits >> 31;
}

int Random::Next(int min, int max) {
  if (max <= min) return min;
  auto count = static_cast<uint64_t>(int64_t(max) - min);
  // Scales 32 bits to the count: in Next(0, 6), the middle value 0x80000000 gives 3.
  return static_cast<int>(min + static_cast<int64_t>((NextBits() >> 32) * count >> 32));
}

double Random::NextDouble() {
  return static_cast<double>(NextBits() >> 11) * 0x1p-53;
}

float Random::NextFloat() {
  return static_cast<float>(NextBits() >> 40) * 0x1p-24f;
}

float Random::Range(float min, float max) {
  // Dividing by the greatest 24-bit draw lets the factor reach exactly 1, and so the result reach
  // max.
  constexpr uint64_t steps = (1 << 24) - 1;
  auto factor = static_cast<float>(NextBits() >> 40) / steps;
  return std::lerp(min, max, factor);
}

size_t Random::PickIndex(size_t count, const std::vector<float>& weights) {
  if (count == 1) return 0;
  if (weights.size() != count) throw ArgumentError("Mismatched count and length.", "weights");
  size_t choice = 0;
  float sum = 0;
  for (size_t i = 0; i < count; ++i) {
    if (!(weights[i] > 0)) continue;
    sum += weights[i];
    // An entry replaces the choice with the chance weight / sum so far: with weights 1 and 3 the
    // first is taken, then the second replaces it in 3 of 4 cases.
    if (weights[i] >= sum * static_cast<float>(NextDouble())) choice = i;
  }
  return choice;
}

}  // namespace engine
