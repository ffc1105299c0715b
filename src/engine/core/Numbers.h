#pragma once

#include <cstdint>
#include <limits>
#include <type_traits>
#include <utility>

namespace engine {

// NaN counts as 0 in all of these but Narrow.

// The nearest whole number; halves go to the even one: 2.5 gives 2, 3.5 gives 4.
double Round(double value);
double Round(double value, int decimals);

// To a whole number in the range of the type; what lies outside gives the nearest end of it.
int32_t RoundToInt(double value);
int32_t TruncateToInt(double value);
int32_t FloorToInt(double value);
int32_t CeilToInt(double value);
int64_t RoundToLong(double value);
int64_t TruncateToLong(double value);

template <class T>
constexpr T Clamp(T value, std::type_identity_t<T> min, std::type_identity_t<T> max) {
  if (value != value) value = T();
  return value < min ? min : value > max ? max : value;
}

namespace detail {
[[noreturn]] void ThrowNarrowing();
}

// The same number in a smaller whole type. Throws Overflow when it doesn't fit; decimals are cut off.
template <class To, class From>
constexpr To Narrow(From value) {
  if constexpr (std::is_integral_v<From>) {
    if (!std::in_range<To>(value)) detail::ThrowNarrowing();
  } else {
    constexpr From end = static_cast<From>(std::numeric_limits<To>::max() / 2 + 1) * 2;
    constexpr From start = static_cast<From>(std::numeric_limits<To>::min());
    if (!(value >= start && value < end)) detail::ThrowNarrowing();
  }
  return static_cast<To>(value);
}

// Whole seconds from now until the end, both in milliseconds; 0 once it has passed.
int32_t SecondsLeft(int64_t end, int64_t now);

}  // namespace engine
