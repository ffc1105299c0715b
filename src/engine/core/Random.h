#pragma once

#include <cstdint>

namespace engine {

// A source of random numbers. The same seed gives the same numbers on every machine.
class Random {
 public:
  // Seeded by the system.
  Random();
  explicit Random(uint64_t seed);

  // The engine's own source, for what need not be repeatable.
  static Random& Shared();

  // From min to below max; min when there is nothing between.
  int Next(int min, int max);
  int Next(int max) { return Next(0, max); }
  // From 0 to below 1.
  double NextDouble();
  float NextFloat();
  // From min to max, both ends included.
  float Range(float min, float max);

 private:
  uint64_t NextBits();
  uint64_t m_State;
};

}  // namespace engine
