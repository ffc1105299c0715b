#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/text/TextStyle.h"

namespace engine {

struct TextVertex {
  Vector2 Position{0}, TextureCoordinate{0};
  Color32 Color;
};

// Four vertices for each visible glyph (lower left, upper left, upper right, lower right), none for white
// space. The outline, drawn below, has the quads of the same glyphs in the same order, or none at all.
struct TextMesh {
  std::vector<TextVertex> Glyphs, Outline;
};

// A text cut into lines and shaped. Positions are in the units of the style's size, y points up, and the
// origin is the upper left corner of the box; without a box, that of the printed text.
class TextLayout final : public Counted {
 public:
  // Lays out inside the call. The same text, style and box again cost one look-up.
  static Pin<const TextLayout> Of(std::string_view text, const TextStyle& style, Vector2 box = Vector2(0));

  Vector2 PrintedSize() const { return m_PrintedSize; }
  float FontSize() const { return m_FontSize; }  // below the style's when it had to shrink
  int LineCount() const { return static_cast<int>(m_Lines.size()); }
  float LineHeight() const { return m_LineHeight; }
  bool IsCut() const { return m_IsCut; }  // lines beyond the style's maximum are missing
  // The text with a line feed at the end of each line; its markup stays.
  std::string WrappedText() const;

  // Cursors stand between code points of the text, markup included: 0 is before the first.
  // Answers the lower end of the cursor, which is one line high.
  Vector2 CursorPosition(int codePoint) const;
  int CursorAt(Vector2 position) const;

  // Draws the glyphs sharp for a screen that shows one unit as so many pixels. `origin` is where the
  // layout's origin lies on that screen, in pixels; only its fractions matter. The texture coordinates
  // hold until GlyphAtlas::Moved.
  TextMesh Mesh(const TextPaint& paint, float pixelsPerUnit, Vector2 origin = Vector2(0)) const;

 private:
  friend class TextLayouter;

  struct Glyph {
    const Typeface* Face;
    uint32_t Index;
    int CodePoint;
    Vector2 Position;  // on the base line
  };
  struct Line {
    int FirstGlyph, GlyphCount;
    int FirstCodePoint, CodePointCount;
    Vector2 Position;  // of the upper left corner
    float Width;
  };

  std::vector<Glyph> m_Glyphs;
  std::vector<Line> m_Lines;
  Vector2 m_PrintedSize{0};
  float m_FontSize = 0, m_LineHeight = 0;
  bool m_IsCut = false;
};

}  // namespace engine
