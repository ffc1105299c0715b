/*
 * Converts colours to hexadecimal text and back. All reading goes through ReadByte, one channel at
 * a time, so both readers share its treatment of "#" and of bad digits.
 */
#include "foundation/older/ColorUtils.h"

#include <charconv>

#include "engine/core/Exceptions.h"
#include "engine/core/Format.h"

namespace game {

using engine::Color32;

namespace {

uint8_t ReadByte(std::string_view hex, size_t index) {
  if (hex.starts_with('#')) hex.remove_prefix(1);
  uint8_t value = 0;
  // Both ends are held inside the text, so a missing channel shows as a distance below 2. In
  // "#FF8000", index 1 reads "80", which is 128.
  const char* start = hex.data() + std::min(2 * index, hex.size());
  const char* end = hex.data() + std::min(2 * index + 2, hex.size());
  // from_chars stops at the first character that is no hex digit, so "1G" fails the comparison
  // with `end`.
  if (end - start != 2 || std::from_chars(start, end, value, 16).ptr != end)
    throw engine::NumberFormatError("no colour: " + std::string(hex));
  return value;
}

}  // namespace

std::string ColorUtils::ToHexRGB(Color32 color) {
  return engine::Format("{0:X2}{1:X2}{2:X2}", int{color.R}, int{color.G}, int{color.B});
}

std::string ColorUtils::ToHexRGBA(Color32 color) {
  return ToHexRGB(color) + engine::ToText(int{color.A}, "X2");
}

Color32 ColorUtils::FromHexRGB(std::string_view hex) {
  return {ReadByte(hex, 0), ReadByte(hex, 1), ReadByte(hex, 2)};
}

Color32 ColorUtils::FromHexRGBA(std::string_view hex) {
  return {ReadByte(hex, 0), ReadByte(hex, 1), ReadByte(hex, 2), ReadByte(hex, 3)};
}

}  // namespace game
