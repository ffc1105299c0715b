#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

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

  // One element of a vector or array; a default one when it is empty.
  template <class List>
  auto Pick(const List& list) {
    return list.empty() ? typename List::value_type()
                        : list[static_cast<size_t>(Next(static_cast<int>(list.size())))];
  }
  // As often as its weight says; the first one when no weight is above 0.
  template <class List>
  auto Pick(const List& list, const std::vector<float>& weights) {
    return list.empty() ? typename List::value_type() : list[PickIndex(list.size(), weights)];
  }

 private:
  size_t PickIndex(size_t count, const std::vector<float>& weights);
  uint64_t NextBits();
  uint64_t m_State;
};

}  // namespace engine
