#pragma once

#include "engine/text/Markup.h"
#include "engine/text/Paragraph.h"
#include "engine/text/TextLayout.h"

namespace engine {

// Makes one layout: shapes the paragraphs, finds the size that fits, and puts the lines in their places.
class TextLayouter {
 public:
  TextLayouter(std::string_view text, const TextStyle& style, Vector2 box);
  Pin<const TextLayout> Run();
  // The code points of the text that begin a line without a line feed before them.
  std::vector<int> Wraps() const;

 private:
  struct Line {
    const Paragraph* Of;
    int ParagraphStart;  // in the text
    int Begin, End;      // in the paragraph
    bool IsContinued;    // the paragraph goes on in the next line
    bool IsWordBroken;   // its last word is longer than a line
  };

  std::vector<Line> BreakLines(float fontSize) const;
  void BreakParagraph(const Paragraph& paragraph, int start, float fontSize, std::vector<Line>& lines) const;
  bool Fits(float fontSize) const;
  float FindFontSize() const;

  float LineHeight(float fontSize) const;
  float LetterSpacing(const Paragraph& paragraph) const;
  float WidthOf(const Paragraph& paragraph, int character, float fontSize) const;
  float PrintedWidth(const Line& line) const;
  float LeftEdge(const Line& line, float width, float available) const;
  void Place(const Line& line, float width, float available);
  float EndOf(const Line& line, const std::vector<ShapedGlyph>& glyphs, float edge) const;

  const TextStyle& m_Style;
  Vector2 m_Box;  // 0 where there is no limit
  MarkedText m_Text;
  std::vector<Paragraph> m_Paragraphs;
  Pin<TextLayout> m_Layout;
};

}  // namespace engine
