/*
 * Turns a text into a TextLayout: it splits the text into paragraphs at the line feeds, breaks
 * these into lines at the box's width, and gives glyphs and cursors their positions. Paragraphs
 * are made once and know no font size, so Fits can try many sizes by breaking lines alone. Run
 * stores the size in the layout first, as the widths are worked out from it, then places the lines
 * from top to bottom. It also moves the places out of m_Text, so it is called once, and Wraps not
 * after it.
 */
#include "engine/text/TextLayouter.h"

namespace engine {

namespace {

// In ems, the same for all fonts, so that a label keeps its height in every language.
constexpr float LineEms = 1.25f;
constexpr float BaseLineEms = 0.97f;

constexpr float Tolerance = 0.01f;

}  // namespace

TextLayouter::TextLayouter(std::string_view text, const TextStyle& style, Vector2 box)
    : m_Style(style),
      m_Box(box),
      m_Text(text, style.Markup ? MarkedText::Marks::Read : MarkedText::Marks::Keep) {
  // Without a width the height is dropped too, so nothing limits the text.
  if (style.Overflow == TextOverflow::FreeSize || box.x <= 0) m_Box = Vector2(0);
  const Font& font = style.Font ? *style.Font : *Font::Default();
  std::u32string_view rest = m_Text.Characters;
  // An empty text still gives one paragraph, and "a\n" gives two. At the last one end is npos, end
  // + 1 wraps to 0, and the loop stops.
  for (size_t end = 0; end != rest.npos; rest.remove_prefix(std::min(end + 1, rest.size()))) {
    end = rest.find('\n');
    m_Paragraphs.emplace_back(rest.substr(0, end), font, style.Bold);
  }
}

float TextLayouter::LineHeight(float fontSize) const {
  return fontSize * LineEms + m_Style.Spacing.y;
}

float TextLayouter::WidthOf(const Paragraph& paragraph, int character, float fontSize) const {
  float ems = paragraph.Widths()[character];
  return ems > 0 ? ems * fontSize + LetterSpacing(paragraph) : 0;
}

// Letters that join each other can't stand apart.
float TextLayouter::LetterSpacing(const Paragraph& paragraph) const {
  return paragraph.IsRightToLeft() ? 0 : m_Style.Spacing.x;
}

std::vector<TextLayouter::Line> TextLayouter::BreakLines(float fontSize) const {
  std::vector<Line> lines;
  int start = 0;
  for (const Paragraph& paragraph : m_Paragraphs) {
    BreakParagraph(paragraph, start, fontSize, lines);
    start += paragraph.Length() + 1;
  }
  return lines;
}

// Fills each line until a character is too wide, then goes back to the last allowed break. A
// paragraph that fits, or has no box, skips the loop and becomes one line, even when empty.
void TextLayouter::BreakParagraph(const Paragraph& paragraph, int start, float fontSize,
                                  std::vector<Line>& lines) const {
  float whole = 0;
  for (int i = 0; i < paragraph.Length(); ++i) whole += WidthOf(paragraph, i, fontSize);
  int begin = 0, lastBreak = 0;
  float width = 0;
  for (int i = 0; m_Box.x > 0 && whole > m_Box.x + Tolerance && i < paragraph.Length(); ++i) {
    if (paragraph.Breaks()[i] && paragraph[i] != U'%') lastBreak = i;  // "20 %" stays together
    float added = WidthOf(paragraph, i, fontSize);
    // White space may hang over the edge; PrintedWidth leaves it out where the line is broken.
    bool isTooWide = added > 0 && width + added > m_Box.x + Tolerance && !IsWhiteSpace(paragraph[i]);
    // A line takes its first character however wide it is, or the loop would never get past it.
    if (!isTooWide || i == begin) {
      width += added;
      continue;
    }
    // Without a break since the line began, the word is cut before i. In "one two three", when
    // "three" doesn't fit, the line ends at 8, behind the space.
    bool isWordBroken = lastBreak <= begin;
    int end = isWordBroken ? i : lastBreak;
    lines.push_back({&paragraph, start, begin, end, true, isWordBroken});
    begin = end;
    // After ++i the characters from the break on are measured again, for the new line.
    i = end - 1;
    width = 0;
  }
  lines.push_back({&paragraph, start, begin, paragraph.Length(), false, false});
}

bool TextLayouter::Fits(float fontSize) const {
  std::vector<Line> lines = BreakLines(fontSize);
  if (m_Style.MaxLines > 0 && lines.size() > static_cast<size_t>(m_Style.MaxLines)) return false;
  if (m_Box.y > 0 && lines.size() * LineHeight(fontSize) > m_Box.y + Tolerance) return false;
  return std::none_of(lines.begin(), lines.end(), [](const Line& line) { return line.IsWordBroken; });
}

// The style's own size is tried first, then whole sizes by halving the range: below 30 comes 15,
// then 22 if that fits or 8 if not. Size 1 is never tried, but is the answer when no other fits.
float TextLayouter::FindFontSize() const {
  if (m_Style.Overflow != TextOverflow::ShrinkToFit || Fits(m_Style.Size)) return m_Style.Size;
  int fitting = 1, tooLarge = static_cast<int>(std::ceil(m_Style.Size));
  while (tooLarge - fitting > 1) {
    int middle = (fitting + tooLarge) / 2;
    (Fits(middle) ? fitting : tooLarge) = middle;
  }
  return fitting;
}

Pin<const TextLayout> TextLayouter::Run() {
  m_Layout = new TextLayout;
  m_Layout->m_FontSize = FindFontSize();
  m_Layout->m_LineHeight = LineHeight(m_Layout->m_FontSize);
  std::vector<Line> lines = BreakLines(m_Layout->m_FontSize);
  if (m_Style.MaxLines > 0 && lines.size() > static_cast<size_t>(m_Style.MaxLines)) {
    lines.resize(m_Style.MaxLines);
    m_Layout->m_IsCut = true;
  }

  std::vector<float> widths;
  for (const Line& line : lines) widths.push_back(PrintedWidth(line));
  float widest = *std::max_element(widths.begin(), widths.end());
  m_Layout->m_PrintedSize = {widest, lines.size() * m_Layout->m_LineHeight};
  // NAN marks characters that no glyph has placed yet; the extra entry is the end of the text.
  m_Layout->m_CursorX.assign(m_Text.Characters.size() + 1, NAN);
  for (size_t i = 0; i < lines.size(); ++i) Place(lines[i], widths[i], m_Box.x > 0 ? m_Box.x : widest);
  // A character without a glyph of its own shares the place of the one before it.
  for (size_t i = 1; i < m_Layout->m_CursorX.size(); ++i)
    if (std::isnan(m_Layout->m_CursorX[i])) m_Layout->m_CursorX[i] = m_Layout->m_CursorX[i - 1];
  m_Layout->m_Places = std::move(m_Text.Places);
  return m_Layout;
}

// Spaces at which a line was broken don't count.
float TextLayouter::PrintedWidth(const Line& line) const {
  int end = line.End;
  while (line.IsContinued && end > line.Begin && IsWhiteSpace((*line.Of)[end - 1])) --end;
  float width = 0;
  for (int i = line.Begin; i < end; ++i) width += WidthOf(*line.Of, i, m_Layout->m_FontSize);
  return width;
}

float TextLayouter::LeftEdge(const Line& line, float width, float available) const {
  switch (m_Style.Alignment) {
    case TextAlignment::Left:
      return 0;
    case TextAlignment::Center:
      return (available - width) / 2;
    case TextAlignment::Right:
      return available - width;
    case TextAlignment::Automatic:
      break;
  }
  return line.Of->IsRightToLeft() ? available - width : 0;
}

// Lines must come in order, as the count of those placed gives the top of this one. At size 30
// without spacing the second line has its top at -37.5 and its base line at -66.6.
void TextLayouter::Place(const Line& line, float width, float available) {
  TextLayout& layout = *m_Layout;
  float size = layout.m_FontSize, spacing = LetterSpacing(*line.Of);
  float top = -layout.m_LineHeight * layout.m_Lines.size();
  float baseLine = top - BaseLineEms * size;
  layout.m_Lines.push_back({line.ParagraphStart + line.Begin, top});

  std::vector<ShapedGlyph> glyphs = line.Of->Line(line.Begin, line.End);
  float x = LeftEdge(line, width, available);
  if (line.Of->IsRightToLeft()) {  // the spaces that don't count stand to the left of the words
    // With words 60 wide, a space of 8 and 80 available, the left edge is 20 and x starts at 80 -
    // 68 = 12, so the words still end at 80.
    x += width;
    for (const ShapedGlyph& glyph : glyphs) x -= glyph.Advance * size;
  }

  for (const ShapedGlyph& glyph : glyphs) {
    int character = line.ParagraphStart + glyph.Character;
    float advance = glyph.Advance > 0 ? glyph.Advance * size + spacing : 0;
    float& cursor = layout.m_CursorX[character];
    // Glyphs are placed from left to right. The cursor stands where its character begins: right of
    // its last glyph if it runs to the left, else left of its first.
    if (glyph.IsRightToLeft)
      cursor = x + advance;
    else if (std::isnan(cursor))
      cursor = x;
    layout.m_Glyphs.push_back({glyph.Face,
                               glyph.Scale,
                               glyph.Index,
                               character,
                               {x + glyph.Offset.x * size, baseLine + glyph.Offset.y * size},
                               baseLine,
                               m_Text.Colors.empty() ? std::nullopt : m_Text.Colors[character]});
    x += advance;
  }

  auto isReadBefore = [](const TextLayout::Glyph& a, const TextLayout::Glyph& b) {
    return a.Character < b.Character;
  };
  // Puts this line's glyphs from their order on the screen into that of reading.
  std::stable_sort(layout.m_Glyphs.end() - glyphs.size(), layout.m_Glyphs.end(), isReadBefore);
  // In a continued line this index is the first character of the next line, which sets its own
  // cursor.
  if (!line.IsContinued) layout.m_CursorX[line.ParagraphStart + line.End] = EndOf(line, glyphs, x);
}

// Where the cursor stands behind the last character; in an empty line, at its edge.
float TextLayouter::EndOf(const Line& line, const std::vector<ShapedGlyph>& glyphs, float edge) const {
  if (glyphs.empty()) return edge;
  auto isReadBefore = [](const ShapedGlyph& a, const ShapedGlyph& b) { return a.Character < b.Character; };
  const ShapedGlyph& last = *std::max_element(glyphs.begin(), glyphs.end(), isReadBefore);
  float width = WidthOf(*line.Of, last.Character, m_Layout->m_FontSize);
  return m_Layout->m_CursorX[line.ParagraphStart + last.Character] + (last.IsRightToLeft ? -width : width);
}

// A wrap is the place, markup counted, of the next line's first character: in "[FF0000]one two[-]
// three" character 8 has place 19.
std::vector<int> TextLayouter::Wraps() const {
  std::vector<int> wraps;
  for (const Line& line : BreakLines(FindFontSize()))
    if (line.IsContinued) wraps.push_back(m_Text.Places[line.ParagraphStart + line.End]);
  return wraps;
}

}  // namespace engine
