#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

class Font;
class Typeface;

// Sizes are in ems: to be multiplied by the font size.
struct ShapedGlyph {
  const Typeface* Face;
  float Scale;  // of the font size
  uint32_t Index;
  int Character;  // the first of those that it shows
  bool IsRightToLeft;
  Vector2 Offset;
  float Advance;
};

// A text without line feeds: its fonts, its directions and its glyphs.
class Paragraph {
 public:
  Paragraph(std::u32string_view text, const Font& font, bool bold);

  int Length() const { return static_cast<int>(m_Text.size()); }
  char32_t operator[](int character) const { return m_Text[character]; }
  bool IsRightToLeft() const { return m_Level % 2 == 1; }

  // For each character its width. Of characters that share glyphs (a letter and its accents), the first one
  // has the width of all; no line may begin with the others, which have none.
  const std::vector<float>& Widths() const { return m_Widths; }
  // For each character whether a line may begin with it.
  const std::vector<bool>& Breaks() const;
  // The glyphs of a part that stands on a line of its own, from left to right.
  std::vector<ShapedGlyph> Line(int begin, int end) const;

 private:
  struct Run {
    int Begin, End;
    int8_t Level;
    uint32_t Script;
    const Typeface* Face;
    float Scale;
    std::vector<ShapedGlyph> Glyphs;
  };

  std::vector<int8_t> FindLevels();
  void FindRuns(const Font& font, bool bold);
  std::vector<ShapedGlyph> Shape(const Run& run) const;

  std::u32string_view m_Text;
  int8_t m_Level = 0;
  std::vector<Run> m_Runs;
  std::vector<float> m_Widths;
  mutable std::vector<bool> m_Breaks;
};

bool IsWhiteSpace(char32_t character);

}  // namespace engine
