#pragma once

#include <vector>

namespace game {

// The game's shared random source. For battles, which must be repeatable, see their own.
class RandomUtil {
 public:
  // From 0 to below 1.
  static double NextDouble();
  // From min, or 0, to below max.
  static int Next(int max);
  static int Next(int min, int max);
  static float Next(float min, float max);
  static float Range(float min, float max) { return Next(min, max); }
  // Leans towards min: on average a quarter of the way.
  static float RangeNormalized(float min, float max);

  // One element of a vector or array; a default one when it is empty.
  template <class List>
  static auto RandomValue(const List& list) {
    return list.empty() ? typename List::value_type()
                        : list[static_cast<size_t>(Next(static_cast<int>(list.size())))];
  }
  // As often as its weight says; the first one when no weight is above 0.
  template <class List>
  static auto RandomValue(const List& list, const std::vector<float>& weights) {
    return list.empty() ? typename List::value_type() : list[PickIndex(list.size(), weights)];
  }
  // False when there is none.
  template <class T>
  static bool RemoveRandom(std::vector<T>& list) {
    if (list.empty()) return false;
    list.erase(list.begin() + Next(static_cast<int>(list.size())));
    return true;
  }

 private:
  static size_t PickIndex(size_t count, const std::vector<float>& weights);
};

}  // namespace game
