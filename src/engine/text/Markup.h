#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

// A text apart from its marks: "[RRGGBB]" or "[RRGGBBAA]" opens a colour, "[-]" ends it. "[icon-gold]" shows
// that drawing, and keeps the room of an invisible letter for it. Other brackets are text.
struct MarkedText {
  enum class Marks { Read, Keep };
  explicit MarkedText(std::string_view text, Marks marks = Marks::Read);

  std::u32string Characters;
  // For each character, and for the end, its number in the text with the marks.
  std::vector<int> Places;
  // For each character the colour that is open, or none; empty when the text has no marks.
  std::vector<std::optional<Color32>> Colors;
};

std::string StripMarkup(std::string_view text);

struct TextIcon {
  std::string Drawing;
  int Begin, End;  // of its mark, in code points of the text
};
std::vector<TextIcon> FindIcons(std::string_view text);

}  // namespace engine
