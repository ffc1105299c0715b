#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/text/TextStyle.h"

namespace engine {

struct TextVertex {
  Vector2 Position{0}, UV{0};
  Color32 Color;
};

// Four vertices for each visible glyph (lower left, upper left, upper right, lower right), none for white
// space; in the order of reading, whatever way the script runs. The outline, to be drawn below, has the quads
// of the same glyphs in the same order, or none at all.
struct TextMesh {
  std::vector<TextVertex> Glyphs, Outline;
};

// A text cut into lines and shaped. Positions are in the units of the font size, y points up, and the origin
// is the upper left corner of the box, or that of the printed text when lines may have any length.
class TextLayout final : public Counted {
 public:
  // Lays out inside the call. The same text, style and box again cost one look-up.
  static Pin<const TextLayout> Of(std::string_view text, const TextStyle& style, Vector2 box = Vector2(0));
  // The text with a line feed wherever a line ends in a box of that width.
  static std::string Wrap(std::string_view text, const TextStyle& style, float width);

  Vector2 PrintedSize() const { return m_PrintedSize; }
  float FontSize() const { return m_FontSize; }  // below the style's when the text had to shrink
  float LineHeight() const { return m_LineHeight; }
  int LineCount() const { return static_cast<int>(m_Lines.size()); }
  bool IsCut() const { return m_IsCut; }  // lines beyond the style's maximum are missing

  // Cursors stand between the code points of the text, markup included: 0 is before the first. The position
  // is the lower end of the cursor, which is one line high.
  Vector2 CursorPosition(int codePoint) const;
  int CursorAt(Vector2 position) const;

  // Draws the glyphs for a screen that shows one unit as so many pixels, and has the layout's origin at the
  // given pixel; only its fractions matter. The texture coordinates hold until GlyphAtlas::Moved.
  TextMesh Mesh(const TextPaint& paint, float pixelsPerUnit, Vector2 originPixel = Vector2(0)) const;

 private:
  friend class TextLayouter;

  struct Glyph {
    const Typeface* Face;
    float Scale;
    uint32_t Index;
    int Character;
    Vector2 Position;
    float BaseLine;  // of its line
    std::optional<Color32> Mark;
  };
  struct Line {
    int FirstCharacter;
    float Top;
  };

  int LineOf(int character) const;

  std::vector<Glyph> m_Glyphs;
  std::vector<Line> m_Lines;
  std::vector<float> m_CursorX;  // for each character and the end
  std::vector<int> m_Places;     // of each character and the end in the text with its markup
  Vector2 m_PrintedSize{0};
  float m_FontSize = 0, m_LineHeight = 0;
  bool m_IsCut = false;
};

}  // namespace engine
