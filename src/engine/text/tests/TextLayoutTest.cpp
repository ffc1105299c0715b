/*
 * Tests layouts through what callers see: the size, the lines, the cursors and the mesh, whose
 * vertices are counted in fours. Most cases use the default style, of size 30 and free size, so
 * the widths in them hold for the default font. Some tests look further, at the markup, at the
 * search for fonts, and at the atlas that is shared by all meshes and may move their glyphs.
 */
#include "engine/text/TextLayout.h"

#include "engine/core/Text.h"
#include "engine/io/Files.h"
#include "engine/testing/EngineTest.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/Markup.h"
#include "engine/text/Typeface.h"

namespace engine {
namespace {

class TextLayoutTest : public EngineTest {
 protected:
  static size_t GlyphCount(const std::string& text, const TextStyle& style = {}) {
    return TextLayout::Of(text, style)->Mesh({}, 1).Glyphs.size() / 4;
  }
  // The left edges of the glyphs, as the label hands them on.
  static std::vector<float> LeftEdges(const std::string& text) {
    std::vector<float> edges;
    TextMesh mesh = TextLayout::Of(text, {})->Mesh({}, 1);
    for (size_t i = 0; i < mesh.Glyphs.size(); i += 4) edges.push_back(mesh.Glyphs[i].Position.x);
    return edges;
  }
};

TEST_F(TextLayoutTest, EveryScriptHasGlyphsOfItsOwn) {
  for (char32_t character : std::u32string(U"AéЖعש中国國あハ한글ไทยहিஅ★"))
    for (bool bold : {false, true})
      EXPECT_TRUE(Font::Default()->FaceFor(character, bold)->Has(character)) << std::hex << int(character);
}

TEST_F(TextLayoutTest, GivesFourVerticesForEachVisibleGlyph) {
  // The letters a to e count; the space, tab, line feed, wide space and zero-width space don't.
  EXPECT_EQ(GlyphCount("ab c\td\n\u3000e\u200B"), 5u);
  EXPECT_EQ(GlyphCount("office <33>"), 10u) << "letters don't melt into one glyph";
  EXPECT_EQ(GlyphCount("[00000000]<4>[-]x"), 4u) << "transparent glyphs keep their vertices";
  TextMesh mesh = TextLayout::Of("A", {})->Mesh({.OutlineWidth = 2}, 1);
  ASSERT_EQ(mesh.Glyphs.size(), 4u);
  ASSERT_EQ(mesh.Outline.size(), 4u);
  Vector2 lowerLeft = mesh.Glyphs[0].Position, upperRight = mesh.Glyphs[2].Position;
  EXPECT_EQ(mesh.Glyphs[1].Position, Vector2(lowerLeft.x, upperRight.y));
  EXPECT_EQ(mesh.Glyphs[3].Position, Vector2(upperRight.x, lowerLeft.y));
  EXPECT_TRUE(lowerLeft.x < upperRight.x && lowerLeft.y < upperRight.y);
  EXPECT_LT(mesh.Outline[0].Position.x, lowerLeft.x);
}

TEST_F(TextLayoutTest, LeavesOutWhatNoFontHas) {
  auto layout = TextLayout::Of("a\U0001F973b", {});
  EXPECT_EQ(layout->PrintedSize(), TextLayout::Of("ab", {})->PrintedSize());
  EXPECT_EQ(layout->Mesh({}, 1).Glyphs.size(), 8u);
}

// At roughly 300 by 300 pixels each, 330 glyphs need some 30 million pixels, while an atlas of
// 4096 by 4096 has under 17 million. Each must still get its quad.
TEST_F(TextLayoutTest, MoreLargeLettersThanTheAtlasHoldsDoNotHang) {
  std::string text;
  for (char32_t character = 0x4E00; character < 0x4E00 + 330; ++character) AppendCodePoint(text, character);
  EXPECT_EQ(GlyphCount(text, {.Size = 300}), 330u);
}

TEST_F(TextLayoutTest, ReadsMarksAndNothingElse) {
  // Marks are six or eight hex digits in either case, [-], and icons with a name such as gems.
  // Other brackets stay, and marks need not come in pairs.
  const std::pair<std::string, std::string> stripped[] = {
      {"[FF0000]red[-] plain", "red plain"},
      {"[ff000080]half[-]", "half"},
      {"[x] [12345] [GG0000] [", "[x] [12345] [GG0000] ["},
      {"a[-]b[00FF00]", "ab"},
      {"5 [icon-gems][icon-] [icon-A]", "5 [icon-] [icon-A]"},
  };
  for (const auto& [text, expected] : stripped) EXPECT_EQ(StripMarkup(text), expected);

  // Colours nest: [-] goes back to the one before, so d is red again and e white. The 80 in the
  // blue is an alpha of 128.
  TextMesh mesh = TextLayout::Of("a[FF0000]b[0000FF80]c[-]d[-]e", {})->Mesh({}, 1);
  std::vector<Color32> colors;
  for (size_t i = 0; i < mesh.Glyphs.size(); i += 4) colors.push_back(mesh.Glyphs[i].Color);
  Color32 white, red{255, 0, 0, 255}, blue{0, 0, 255, 128};
  EXPECT_EQ(colors, (std::vector{white, red, blue, red, white}));
  // With its marks kept as text it has 8 + 1 + 3 characters, all visible.
  EXPECT_EQ(GlyphCount("[FF0000]a[-]", {.Markup = false}), 12u) << "players can't colour their texts";
}

TEST_F(TextLayoutTest, BreaksLinesWhereReadersExpectIt) {
  struct Case {
    std::string Text;
    float Width;
    std::string Expected;
  };
  // At size 30 a Chinese character is 30 wide. Two fit into 65, but the comma would then begin a
  // line, so 好 goes down with it. The space at a break stays before the line feed.
  const Case cases[] = {
      {"one two three", 130, "one two \nthree"},
      {"one\ntwo three", 150, "one\ntwo three"},
      {"[FF0000]one two[-] three", 130, "[FF0000]one two[-] \nthree"},
      {"about 20 % more", 130, "about \n20 % \nmore"},
      {"unbreakable", 80, "unbr\neaka\nble"},
      {"你好，世界", 65, "你\n好，\n世界"},         // no line begins with a comma
      {"전투가 곧 시작", 100, "전투가 \n곧 시작"},  // Korean words stay whole
      {"ปราสาทแล้ว", 100, "ปราสาท\nแล้ว"},            // Thai has no spaces between words
      {"", 80, ""},
  };
  // The default style has free size, yet Wrap breaks at the given width.
  for (const Case& c : cases) EXPECT_EQ(TextLayout::Wrap(c.Text, {}, c.Width), c.Expected);
}

TEST_F(TextLayoutTest, FitsItsBox) {
  std::string text = "A longer text that needs some room";
  auto free = TextLayout::Of(text, {}, {100, 40});
  EXPECT_EQ(free->LineCount(), 1);
  EXPECT_GT(free->PrintedSize().x, 100);

  auto growing = TextLayout::Of(text, {.Overflow = TextOverflow::GrowHeight}, {150, 40});
  EXPECT_GT(growing->PrintedSize().y, 40);
  EXPECT_LE(growing->PrintedSize().x, 150);

  // At size 30 the text needs two lines or more, at least 75 high in a box of 60, so it has to
  // shrink under each limit, and does so rather than lose lines.
  for (int maxLines : {0, 1, 2}) {
    auto shrunk =
        TextLayout::Of(text, {.Overflow = TextOverflow::ShrinkToFit, .MaxLines = maxLines}, {150, 60});
    EXPECT_LT(shrunk->FontSize(), 30);
    EXPECT_GT(shrunk->FontSize(), 5);
    EXPECT_LE(shrunk->PrintedSize().x, 150.1f);
    EXPECT_LE(shrunk->PrintedSize().y, 60.1f);
    EXPECT_FALSE(shrunk->IsCut());
  }
  // Free size doesn't shrink, so the third line is lost and two glyphs remain.
  auto cut = TextLayout::Of("1\n2\n3", {.MaxLines = 2});
  EXPECT_TRUE(cut->IsCut());
  EXPECT_EQ(cut->Mesh({}, 1).Glyphs.size(), 8u);
}

TEST_F(TextLayoutTest, OrdersWhatRunsRightToLeft) {
  std::vector<float> edges = LeftEdges("אבג");
  EXPECT_TRUE(std::is_sorted(edges.rbegin(), edges.rend())) << "each letter stands left of the one before it";
  auto layout = TextLayout::Of("אבג 12", {});
  // Characters 0 to 2 are the letters, 3 is the space, 4 and 5 are the digits.
  EXPECT_GT(layout->CursorPosition(0).x, layout->CursorPosition(2).x);
  EXPECT_LT(layout->CursorPosition(4).x, layout->CursorPosition(5).x) << "numbers still run to the right";

  // Joined letters are narrower than the same ones standing alone.
  float joined = TextLayout::Of("ببب", {})->PrintedSize().x;
  float alone = TextLayout::Of("ب", {})->PrintedSize().x * 3;
  EXPECT_LT(joined, alone * 0.95f);

  // A paragraph begins at the side of its script, and the space at a broken line's end takes no room.
  TextStyle wrapped{.Overflow = TextOverflow::GrowHeight};
  auto lines = TextLayout::Of("אבג אבג", wrapped, {80, 0});
  ASSERT_EQ(lines->LineCount(), 2);
  // Both lines start at the right edge. Cursor 4 is the first of the second line, behind three
  // letters and the space.
  EXPECT_NEAR(lines->CursorPosition(0).x, 80, 0.01);
  EXPECT_NEAR(lines->CursorPosition(4).x, 80, 0.01);
}

TEST_F(TextLayoutTest, FindsTheCursorAgain) {
  TextStyle style{.Overflow = TextOverflow::GrowHeight, .Markup = false};
  for (std::string text : {"Hello wide world \nand more", "שלום עולם", "中文字 abc"}) {
    auto layout = TextLayout::Of(text, style, {120, 0});
    // Cursors count code points, not bytes, and there is one more for the end.
    int length = static_cast<int>(MarkedText(text, MarkedText::Marks::Keep).Characters.size());
    for (int i = 0; i <= length; ++i) {
      // CursorPosition is the lower end, on the border between two lines; half a line up is
      // clearly inside its own.
      Vector2 middle = layout->CursorPosition(i) + Vector2(0, layout->LineHeight() / 2);
      EXPECT_EQ(layout->CursorAt(middle), i) << text;
    }
  }
  auto empty = TextLayout::Of("", style);
  EXPECT_EQ(empty->CursorPosition(0), Vector2(0, -empty->LineHeight()));
  EXPECT_EQ(empty->CursorAt({50, 50}), 0);
  // A position far to the right gives the end of the text: 8 + 1 + 3 + 1 = 13.
  EXPECT_EQ(TextLayout::Of("[FF0000]a[-]b", {})->CursorAt({1000, 0}), 13) << "counted with the markup";
}

TEST_F(TextLayoutTest, StandsOnWholePixels) {
  float scale = 2 / 3.f;
  Vector2 origin{100.4f, 51.7f};
  for (const TextVertex& vertex : TextLayout::Of("sharp", {})->Mesh({}, scale, origin).Glyphs) {
    // A vertex at pixel 103, for example, stands at (103 - 100.4) * 1.5 = 3.9 units.
    Vector2 pixel = vertex.Position * scale + origin;
    EXPECT_NEAR(pixel.x, std::round(pixel.x), 0.001);
    EXPECT_NEAR(pixel.y, std::round(pixel.y), 0.001);
  }
}

TEST_F(TextLayoutTest, DrawsOnWhenTheAtlasIsFull) {
  GlyphAtlas& atlas = GlyphAtlas::Get();
  int moves = 0;
  atlas.Moved += {Nobody, [&moves] { ++moves; }};
  // Sums the atlas pixels under each quad. Texture coordinates grow downwards here, so the rows
  // run from vertex 1 at the top to vertex 0. The size is read at each call, because the atlas
  // grows.
  auto coverage = [&](const TextMesh& mesh) {
    int sum = 0, size = atlas.Size();
    for (size_t i = 0; i < mesh.Glyphs.size(); i += 4)
      for (int y = std::lround(mesh.Glyphs[i + 1].UV.y * size); y < std::lround(mesh.Glyphs[i].UV.y * size);
           ++y)
        for (int x = std::lround(mesh.Glyphs[i].UV.x * size); x < std::lround(mesh.Glyphs[i + 2].UV.x * size);
             ++x)
          sum += atlas.Pixels()[y * size + x];
    return sum;
  };
  auto text = TextLayout::Of("Battle", {});
  int before = coverage(text->Mesh({}, 1));
  // Each new size needs new glyph images and so fills the atlas; the limit of 250 ends the loop
  // even if it never moves.
  for (float size = 100; moves < 4 && size < 250; ++size)
    TextLayout::Of("ABCDEFGHIJKLMNOPQRSTUVWXYZ", {.Size = size})->Mesh({}, 1);
  EXPECT_EQ(moves, 4) << "doubled, then begun anew";
  EXPECT_EQ(atlas.Size(), 4096);
  // The first mesh's texture coordinates no longer hold, so a new one is made, and its glyphs must
  // look the same.
  EXPECT_EQ(coverage(text->Mesh({}, 1)), before);
}

TEST_F(TextLayoutTest, AFontMayShowOtherScriptsSmaller) {
  Files::UseFolders({TestFolder() + "/package", TestFolder(), TestFolder()});
  Files::Write(Files::PackageFolder() + "/resources/Small.font",
               R"({"regular": "NotoSans-Regular", "otherScripts": 0.5})");
  auto width = [](const char* text, Font* font) {
    return TextLayout::Of(text, {.Font = font})->PrintedSize().x;
  };
  Font* small = Font::Find("Small");
  // Latin letters keep their size; only the Chinese one is halved.
  EXPECT_EQ(width("tower", small), width("tower", nullptr));
  EXPECT_NEAR(width("塔", small), width("塔", nullptr) / 2, 0.01f);
}

TEST_F(TextLayoutTest, ReportsAMissingFontOnce) {
  int warnings = 0;
  // Each message that names the font adds 1. The listener refers to the local count, so it is
  // removed before the test ends.
  Console::Listener listener = {Nobody, [&](const std::string& message, const std::string&, LogType) {
                                  warnings += message.find("NoSuchFont") != std::string::npos;
                                }};
  Console::Subscribe(listener);
  EXPECT_EQ(Font::Find("NoSuchFont"), Font::Default());
  EXPECT_EQ(Font::Find("NoSuchFont"), Font::Default());
  Console::Unsubscribe(listener);
  EXPECT_EQ(warnings, 1);
  EXPECT_NE(Font::Find("NotoSerif"), Font::Default());
}

// Invalid UTF-8, an accent without a letter, control characters and one very wide sign. Width 0
// means no limit. At 1 no size fits, since a line of size 1 is already 1.25 high, and the search
// ends at size 1. The test asks only that layout and mesh come to an end and the width is finite.
TEST_F(TextLayoutTest, StandsBrokenTexts) {
  for (std::string text :
       {"\xFF\xC3", "a\xE4\xBD", "\xF8\x88\x80\x80\x80", "\xED\xA0\x80", "\xCC\x81", "\r\n\x01", "\uFDFD"})
    for (float width : {0.f, 1.f}) {
      auto layout = TextLayout::Of(text, {.Overflow = TextOverflow::ShrinkToFit}, {width, width});
      layout->Mesh({.OutlineWidth = 1}, 0.001f);
      EXPECT_TRUE(std::isfinite(layout->PrintedSize().x));
    }
}

}  // namespace
}  // namespace engine
