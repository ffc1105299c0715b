/*
 * Finds or makes laid out texts, answers questions about their cursors, and turns them into
 * vertices. Of goes through a cache keyed by text, style, box and language, while Wrap lays out
 * afresh and only takes the line breaks. Mesh is made for one scale and origin: PixelGrid places
 * each glyph on the screen's pixels and gets its image from the glyph atlas. As the atlas may
 * start anew during that, Mesh watches its version and builds again. Heights grow upwards, so
 * lines go down from 0 into negative y.
 */
#include "engine/text/TextLayout.h"

#include "engine/core/Static.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/Language.h"
#include "engine/text/TextLayouter.h"
#include "engine/text/Typeface.h"

namespace engine {

namespace {

struct Request {
  std::string Text;
  TextStyle Style;
  Vector2 Box;
  std::string Language;  // decides the looks of Chinese characters
  bool operator==(const Request&) const = default;
};

// Leaves out the language and the rest of the style. Requests that differ only there share a hash
// and are told apart by the comparison.
struct RequestHash {
  size_t operator()(const Request& request) const {
    size_t hash = std::hash<std::string>()(request.Text);
    for (float number : {request.Style.Size, request.Box.x, request.Box.y})
      hash = hash * 31 + std::hash<float>()(number);
    return hash;
  }
};

// Forgets layouts that nobody has asked for in a while.
class LayoutCache {
 public:
  Pin<const TextLayout> Find(Request request) {
    if (auto found = m_Recent.find(request); found != m_Recent.end()) return found->second;
    Pin<const TextLayout> layout;
    if (auto found = m_Older.find(request); found != m_Older.end())
      layout = found->second;
    else
      layout = TextLayouter(request.Text, request.Style, request.Box).Run();
    // When the recent table is full it becomes the older one, and what was in the older one and
    // not asked for since is dropped. A layout found among the older ones is entered again below,
    // so it survives the next change.
    if (m_Recent.size() >= MostRecent) {
      m_Older = std::move(m_Recent);
      m_Recent.clear();
    }
    // The request is moved only here, after the layouter has read from it.
    m_Recent.emplace(std::move(request), layout);
    return layout;
  }

 private:
  static constexpr size_t MostRecent = 2000;
  using Layouts = std::unordered_map<Request, Pin<const TextLayout>, RequestHash>;
  Layouts m_Recent, m_Older;
};

// Larger glyphs are stretched.
constexpr float LargestPixelSize = 256;
// Smaller letters may stand between two pixels, or their distances would look uneven.
constexpr float FreelyPlacedBelow = 40;

// Where the vertical gradient of a line begins: the height of capital letters.
constexpr float CapitalEms = 0.72f;

struct GlyphQuad {
  Rect Area, UV;
};

// Puts glyphs on the pixels of a screen, so that they are as sharp as it can show them.
class PixelGrid {
 public:
  PixelGrid(float fontSize, float pixelsPerUnit, Vector2 origin)
      : m_PixelsPerUnit(pixelsPerUnit), m_Origin(origin) {
    float wanted = fontSize * pixelsPerUnit;
    // A font size of 100 at 4 pixels for each unit wants 400 pixels: glyphs are drawn at 256 and
    // stretched by 1.5625.
    m_PixelSize = std::clamp(wanted, 1.f, LargestPixelSize);
    m_Stretch = wanted / m_PixelSize;
  }

  // None for a glyph that shows nothing.
  std::optional<GlyphQuad> Find(const Typeface* face, float scale, uint32_t glyph, Vector2 position,
                                float outlineWidth) const {
    // A picture comes with its own area in ems and is neither outlined nor moved to whole pixels.
    if (const GlyphPicture* picture = face->Picture(glyph)) {
      if (outlineWidth > 0) return std::nullopt;
      float em = m_PixelSize * m_Stretch / m_PixelsPerUnit;
      const Rect& area = picture->Area;
      return GlyphQuad{
          {position.x + area.X * em, position.y + area.Y * em, area.Width * em, area.Height * em},
          picture->UV};
    }
    Vector2 pixel = m_Origin + position * m_PixelsPerUnit;
    float steps = m_PixelSize < FreelyPlacedBelow ? 4 : 1;  // on each pixel
    // At 10.3 with 4 steps, 41.2 rounds to 41, which gives pixel 10 and a shift of 0.25. Rounding
    // before the floor lets 10.9 move on to pixel 11 with no shift.
    float step = std::round(pixel.x * steps);
    pixel.x = std::floor(step / steps);
    float shift = step / steps - pixel.x;
    pixel.y = std::round(pixel.y);
    // Sizes that differ by less than the rounding share one image in the atlas: 12.1 becomes 48
    // quarters, just as 12 does.
    auto inQuarters = [](float pixels) { return static_cast<uint16_t>(std::lround(pixels * 4)); };
    const GlyphAtlas& atlas = GlyphAtlas::Get();
    // The outline is divided by the stretch because the image is enlarged by it afterwards.
    const GlyphAtlas::Entry& image = GlyphAtlas::Get().Find(
        {face, glyph, inQuarters(m_PixelSize * scale), inQuarters(outlineWidth * m_PixelsPerUnit / m_Stretch),
         static_cast<uint8_t>(shift * 4)});
    if (image.Width == 0) return std::nullopt;
    Vector2 size = Vector2(image.Width, image.Height) * m_Stretch;
    Vector2 corner = pixel + Vector2(image.Left, image.Top - image.Height) * m_Stretch - m_Origin;
    float texel = 1.f / atlas.Size();
    // The height in the atlas is negative: rows of the image go down while the area goes up, so
    // the lower edge takes the last row.
    return GlyphQuad{
        {corner.x / m_PixelsPerUnit, corner.y / m_PixelsPerUnit, size.x / m_PixelsPerUnit,
         size.y / m_PixelsPerUnit},
        {image.X * texel, (image.Y + image.Height) * texel, image.Width * texel, -image.Height * texel}};
  }

 private:
  float m_PixelsPerUnit;
  Vector2 m_Origin;
  float m_PixelSize;
  float m_Stretch;
};

// Corners go clockwise from the lower left, four for each quad.
void AddQuad(std::vector<TextVertex>& vertices, const GlyphQuad& quad, Color32 top, Color32 bottom) {
  const auto& [area, uv] = quad;
  vertices.push_back({{area.X, area.Y}, {uv.X, uv.Y}, bottom});
  vertices.push_back({{area.X, area.Top()}, {uv.X, uv.Top()}, top});
  vertices.push_back({{area.Right(), area.Top()}, {uv.Right(), uv.Top()}, top});
  vertices.push_back({{area.Right(), area.Y}, {uv.Right(), uv.Y}, bottom});
}

// A mark replaces the colour, and fades with it.
Color32 Marked(Color color, const std::optional<Color32>& mark) {
  // With both at half alpha the result has a quarter. The fully transparent mark of an icon's
  // letter therefore stays invisible in any paint.
  return (mark ? Color(*mark).WithAlpha(Color(*mark).A * color.A) : color).ToBytes();
}

}  // namespace

Pin<const TextLayout> TextLayout::Of(std::string_view text, const TextStyle& style, Vector2 box) {
  static Static<LayoutCache> cache;
  return cache->Find({std::string(text), style, box, Language::Current()});
}

std::string TextLayout::Wrap(std::string_view text, const TextStyle& style, float width) {
  TextStyle wrapping = style;
  // The box has no height, so the text must be free to grow downwards.
  wrapping.Overflow = TextOverflow::GrowHeight;
  std::vector<int> wraps = TextLayouter(text, wrapping, {width, 0}).Wraps();
  std::string wrapped;
  int codePoint = 0;
  auto next = wraps.begin();
  for (char byte : text) {
    // Wraps are numbered in code points, but the text is copied in bytes. Bytes of the form
    // 10xxxxxx continue a character, so they neither count nor get a line feed before them.
    bool isFirstByte = (byte & 0xC0) != 0x80;
    if (isFirstByte && next != wraps.end() && *next == codePoint) {
      wrapped += '\n';
      ++next;
    }
    codePoint += isFirstByte;
    wrapped += byte;
  }
  return wrapped;
}

int TextLayout::LineOf(int character) const {
  auto isAfter = [](int wanted, const Line& line) { return wanted < line.FirstCharacter; };
  return static_cast<int>(std::upper_bound(m_Lines.begin(), m_Lines.end(), character, isAfter) -
                          m_Lines.begin()) -
         1;
}

Vector2 TextLayout::CursorPosition(int codePoint) const {
  // A code point that has no place of its own goes to the next that has: with places 0, 1, 5 and
  // 6, code point 3 gives character 2. One past the end goes to the last.
  auto place = std::lower_bound(m_Places.begin(), m_Places.end(), codePoint);
  int character = static_cast<int>(std::min<size_t>(place - m_Places.begin(), m_Places.size() - 1));
  return {m_CursorX[character], m_Lines[LineOf(character)].Top - m_LineHeight};
}

int TextLayout::CursorAt(Vector2 position) const {
  int line = std::clamp(static_cast<int>(-position.y / m_LineHeight), 0, LineCount() - 1);
  int begin = m_Lines[line].FirstCharacter;
  int end = line + 1 < LineCount() ? m_Lines[line + 1].FirstCharacter : static_cast<int>(m_CursorX.size());
  auto isNearer = [&](float a, float b) { return std::abs(a - position.x) < std::abs(b - position.x); };
  // Every character of the line is compared, since x need not grow with the character where text
  // runs right to left.
  auto nearest = std::min_element(m_CursorX.begin() + begin, m_CursorX.begin() + end, isNearer);
  return m_Places[nearest - m_CursorX.begin()];
}

TextMesh TextLayout::Mesh(const TextPaint& paint, float pixelsPerUnit, Vector2 originPixel) const {
  PixelGrid grid(m_FontSize, pixelsPerUnit, originPixel);
  TextMesh mesh;
  int version = -1;
  // Once more when the atlas had to begin anew for one of the glyphs. If not even this text fits into it,
  // some of its letters look wrong.
  for (int attempt = 0; attempt < 3 && version != GlyphAtlas::Get().Version(); ++attempt) {
    // Noted before the glyphs are looked up: if the atlas starts anew on the way, the coordinates
    // already collected are stale and the loop goes round again.
    version = GlyphAtlas::Get().Version();
    mesh = {};
    mesh.Glyphs.reserve(m_Glyphs.size() * 4);
    for (const Glyph& glyph : m_Glyphs) {
      auto quad = grid.Find(glyph.Face, glyph.Scale, glyph.Index, glyph.Position, 0);
      if (!quad) continue;
      auto colorAt = [&](float y) {
        // 0 at the base line and 1 at the height of capitals: for a font size of 100, that is 72
        // units up.
        float height = (y - glyph.BaseLine) / (CapitalEms * m_FontSize);
        return Marked(Lerp(paint.Bottom, paint.Top, height), glyph.Mark);
      };
      AddQuad(mesh.Glyphs, *quad, colorAt(quad->Area.Top()), colorAt(quad->Area.Y));
      if (paint.OutlineWidth <= 0) continue;
      Color outline = paint.Outline;
      // An outline keeps its own colour and takes only the alpha of the mark, so the hidden letter
      // under an icon shows no outline either.
      if (glyph.Mark) outline.A *= Color(*glyph.Mark).A;
      quad = grid.Find(glyph.Face, glyph.Scale, glyph.Index, glyph.Position, paint.OutlineWidth);
      if (quad) AddQuad(mesh.Outline, *quad, outline.ToBytes(), outline.ToBytes());
    }
  }
  return mesh;
}

}  // namespace engine
