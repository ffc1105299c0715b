/*
 * Makes doubles whole in the way each function names, then limits them to the target range,
 * because casting a double that doesn't fit is undefined.
 */
#include "engine/core/Numbers.h"

#include "engine/core/Exceptions.h"

namespace engine {

namespace {

// The value must be whole already.
template <class To>
To Saturate(double value) {
  if (std::isnan(value)) return 0;
  // A power of two, 2^31 for int32_t, is exact as a double; the largest int64_t is not.
  constexpr auto end = static_cast<double>(uint64_t(1) << (sizeof(To) * 8 - 1));
  if (value >= end) return std::numeric_limits<To>::max();
  return value < -end ? std::numeric_limits<To>::min() : static_cast<To>(value);
}

}  // namespace

double Round(double value) {
  // Halves go to even under the default rounding mode, which nearbyint follows.
  return std::isnan(value) ? 0 : std::nearbyint(value);
}

double Round(double value, int decimals) {
  double factor = std::pow(10, decimals);
  // 0.125 with 2 decimals becomes 12.5, then 12, then 0.12.
  return Round(value * factor) / factor;
}

int32_t RoundToInt(double value) {
  return Saturate<int32_t>(std::nearbyint(value));
}
int32_t TruncateToInt(double value) {
  return Saturate<int32_t>(std::trunc(value));
}
int32_t FloorToInt(double value) {
  return Saturate<int32_t>(std::floor(value));
}
int32_t CeilToInt(double value) {
  return Saturate<int32_t>(std::ceil(value));
}
int64_t RoundToLong(double value) {
  return Saturate<int64_t>(std::nearbyint(value));
}
int64_t TruncateToLong(double value) {
  return Saturate<int64_t>(std::trunc(value));
}

int32_t SecondsLeft(int64_t end, int64_t now) {
  if (end <= now) return 0;
  // Unsigned, so a far negative now can't overflow the difference.
  uint64_t milliseconds = static_cast<uint64_t>(end) - static_cast<uint64_t>(now);
  // Started seconds don't count: 1999 milliseconds give 1.
  return static_cast<int32_t>(std::min<uint64_t>(milliseconds / 1000, std::numeric_limits<int32_t>::max()));
}

void detail::ThrowNarrowing() {
  throw Overflow("the number does not fit the smaller type");
}

}  // namespace engine
