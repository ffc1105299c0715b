// Draws the images that the sample's screens share. Only needed after a change here:
//   ninja -C build art && build/bin/art sample/content/resources/UI
#include "Drawing.h"
#include "engine/core/Format.h"
#include "engine/draw/Png.h"
#include "engine/io/Files.h"

using namespace art;
using engine::Format;
using engine::Vector4;

namespace {

// The sheet is Size pixels wide and high. Gap keeps that many clear pixels between neighbours, so
// that one doesn't bleed into the next when it is drawn scaled.
constexpr int Size = 1024, Gap = 2;

// Places drawings in one picture, row by row.
class Sheet {
 public:
  // An image that is shown much larger leaves out its edge, which would fade into what lies beside it.
  enum class Edge { Kept, LeftOut };

  // Copies the drawing to the place that m_X and m_Y point at, appends its entry to m_Sprites and
  // moves on to the right. Places follow from the order of the calls, so a new drawing in the
  // middle shifts those after it.
  void Add(const std::string& name, const Drawing& drawing, Vector4 border = Vector4(0),
           Edge edge = Edge::Kept) {
    // A drawing may end exactly at the right edge. The first row ends after "Knob", with m_X at
    // 992: "Check" would reach 1056, so it starts at x 2 in a new row, at y 2 + 180 + 2 = 184,
    // below the tallest, "Sky".
    if (m_X + drawing.Width() > Size) {
      m_X = Gap;
      m_Y += m_RowHeight + Gap;
      m_RowHeight = 0;
    }
    std::vector<engine::Color32> pixels = drawing.Pixels();
    for (int row = 0; row < drawing.Height(); ++row)
      std::copy_n(pixels.begin() + row * drawing.Width(), drawing.Width(),
                  m_Picture.Pixels.begin() + (m_Y + row) * Size + m_X);
    // All the pixels are copied either way, only the rectangle shrinks. "Sky" lies at 406, 2 with
    // 320 x 180 pixels and is listed as [407, 3, 318, 178], so what borders on it is still sky and
    // not the clear gap.
    int cut = edge == Edge::LeftOut ? 1 : 0;
    std::string place = Format("[{0}, {1}, {2}, {3}]", m_X + cut, m_Y + cut, drawing.Width() - 2 * cut,
                               drawing.Height() - 2 * cut);
    std::string edges = Format("[{0}, {1}, {2}, {3}]", border.x, border.y, border.z, border.w);
    // The comma goes before each entry but the first, as JSON allows none after the last. A border
    // of zeros is left out.
    m_Sprites += (m_Sprites.empty() ? "" : ",") + Format("\n    \"{0}\": ", name) + "{ \"pixels\": " + place +
                 (border == Vector4(0) ? "" : ", \"border\": " + edges) + " }";
    m_X += drawing.Width() + Gap;
    m_RowHeight = std::max(m_RowHeight, drawing.Height());
  }

  // Call it after the last Add: m_Sprites holds bare entries, which get their enclosing braces
  // here. Both files belong together, since the atlas gives places in this very picture.
  void Save(const std::string& folder) const {
    std::vector<uint8_t> png = engine::WritePng(m_Picture);
    engine::Files::Write(folder + "/Common.png", {reinterpret_cast<const char*>(png.data()), png.size()});
    engine::Files::Write(folder + "/Common.atlas", "{\n  \"sprites\": {" + m_Sprites + "\n  }\n}\n");
  }

 private:
  // Starts out fully transparent, and so the gaps and the unused rest stay.
  engine::Picture m_Picture{Size, Size, std::vector<engine::Color32>(Size* Size, {0, 0, 0, 0})};
  std::string m_Sprites;
  int m_X = Gap, m_Y = Gap, m_RowHeight = 0;
};

constexpr Color Black(0, 0, 0), White(1, 1, 1);

Color Light(float alpha) {
  return White.WithAlpha(alpha);
}
Color Dark(float alpha) {
  return Black.WithAlpha(alpha);
}

void DrawBoxes(Sheet& sheet) {
  Drawing panel(96, 96);
  // y grows upwards, so the shadow's offset of -4 lets it fall down. That is why 12 pixels are
  // free below the body, but only 8 above.
  Shape body = Box({10, 12}, {86, 88}, 18);
  panel.Shadow(body, {0, -4}, 9, Dark(0.45f));
  panel.Fill(body, {0.17f, 0.22f, 0.36f, 0.97f}, {0.1f, 0.13f, 0.24f, 0.97f});
  panel.Outline(body, 3, {0.42f, 0.52f, 0.75f}, {0.22f, 0.28f, 0.46f});
  // The border has to hold the margin and the round corner, or the corner would be stretched: 10 +
  // 18 = 28 from the side and 12 + 18 = 30 from below, both less than 32.
  sheet.Add("Panel", panel, Vector4(32));

  Drawing card(64, 64);
  Shape cardBody = Box({3, 3}, {61, 61}, 12);
  card.Fill(cardBody, {1, 1, 1, 0.1f}, {1, 1, 1, 0.05f});
  card.Outline(cardBody, 2, Light(0.2f), Light(0.08f));
  sheet.Add("Card", card, Vector4(20));

  Drawing field(64, 64);
  Shape fieldBody = Box({3, 3}, {61, 61}, 14);
  field.Fill(fieldBody, {0.03f, 0.05f, 0.1f, 0.9f}, {0.06f, 0.08f, 0.16f, 0.9f});
  field.Outline(fieldBody, 2.5f, Dark(0.7f), {0.35f, 0.43f, 0.65f, 0.6f});
  sheet.Add("Field", field, Vector4(20));

  // Grey from light to dark, with a lip below; tinted by the button's colour.
  Drawing button(96, 96);
  // The face begins 8 pixels higher than the lip and is painted over it, so that only a strip of
  // the lip shows below.
  Shape lip = Box({8, 8}, {88, 84}, 20), face = Box({8, 16}, {88, 90}, 20);
  button.Shadow(lip, {0, -3}, 7, Dark(0.5f));
  button.Fill(lip, {0.5f, 0.5f, 0.5f}, {0.42f, 0.42f, 0.42f});
  button.Fill(face, {1, 1, 1}, {0.74f, 0.74f, 0.74f});
  button.Outline(face, 2.5f, {1, 1, 1, 0.9f}, {1, 1, 1, 0.1f});
  sheet.Add("Button", button, Vector4(34));

  Drawing tab(64, 64);
  Shape tabBody = Box({2, 4}, {62, 60}, 16);
  tab.Fill(tabBody, {1, 1, 1}, {0.8f, 0.8f, 0.8f});
  sheet.Add("Tab", tab, Vector4(22));

  Drawing line(8, 8);
  line.Fill(Box({0, 0}, {8, 8}, 0), White);
  sheet.Add("Line", line);

  // Night sky: the gallery stands in front of it.
  Drawing sky(320, 180);
  sky.Fill(Box({0, 0}, {320, 180}, 0), {0.06f, 0.09f, 0.2f}, {0.05f, 0.06f, 0.12f});
  // With a radius of 1 the circle is hardly more than a point. What is seen is its shadow, a glow
  // that fades out over 190 pixels.
  sky.Shadow(Circle({240, 120}, 1), {0, 0}, 190, {0.2f, 0.38f, 0.95f, 0.32f});
  sky.Shadow(Circle({30, 10}, 1), {0, 0}, 150, {0.55f, 0.2f, 0.85f, 0.3f});
  sheet.Add("Sky", sky, Vector4(0), Sheet::Edge::LeftOut);

  Drawing ribbon(96, 64);
  ribbon.Fill(Box({0, 0}, {96, 64}, 0), {0.13f, 0.17f, 0.3f, 0.98f}, {0.08f, 0.1f, 0.2f, 0.98f});
  ribbon.Fill(Box({0, 0}, {96, 3}, 0), {0.95f, 0.74f, 0.3f});
  // Left, bottom, right, top. The 8 below keep the golden stripe, 3 pixels high, from being
  // stretched.
  sheet.Add("Ribbon", ribbon, {4, 8, 4, 8});
}

void DrawControls(Sheet& sheet) {
  Drawing barBack(48, 36);
  // The radius is half the height of 34, which makes the ends half circles.
  Shape back = Box({1, 1}, {47, 35}, 17);
  barBack.Fill(back, {0.02f, 0.03f, 0.07f}, {0.1f, 0.13f, 0.22f});
  barBack.Outline(back, 2, Dark(0.8f), {0.4f, 0.48f, 0.7f, 0.7f});
  sheet.Add("BarBack", barBack, {20, 16, 20, 16});

  Drawing bar(48, 36);
  // Leaves 4 pixels of the back visible all around, and is round in the same way: 26 high with a
  // radius of 13.
  Shape fill = Box({5, 5}, {43, 31}, 13);
  bar.Fill(fill, White, {0.68f, 0.68f, 0.68f});
  bar.Fill(Box({12, 21}, {36, 27}, 3), Light(0.55f));
  sheet.Add("Bar", bar, {18, 14, 18, 14});

  Drawing knob(64, 64);
  knob.Shadow(Circle({32, 32}, 22), {0, -3}, 8, Dark(0.55f));
  knob.Fill(Circle({32, 32}, 23), White, {0.66f, 0.7f, 0.8f});
  knob.Fill(Circle({32, 32}, 11), {0.95f, 0.72f, 0.25f}, {0.8f, 0.5f, 0.12f});
  sheet.Add("Knob", knob);

  Drawing check(64, 64);
  // Both strokes share the point {28, 20} and are filled as one shape, so their overlap isn't
  // painted twice.
  check.Fill(Either(Line({16, 33}, {28, 20}, 9), Line({28, 20}, {49, 46}, 9)), {0.6f, 1, 0.5f},
             {0.25f, 0.8f, 0.3f});
  sheet.Add("Check", check);

  Drawing arrow(48, 48);
  arrow.Fill(Polygon({{12, 31}, {36, 31}, {24, 16}}, 2), White);
  sheet.Add("Arrow", arrow);

  Drawing tile(64, 64);
  Shape diamond = Polygon({{32, 4}, {60, 32}, {32, 60}, {4, 32}}, 0);
  tile.Fill(diamond, Light(0.05f));
  tile.Outline(diamond, 1.5f, Light(0.1f), Light(0.1f));
  sheet.Add("Tile", tile);

  Drawing glow(128, 128);
  // The glow ends 1 + 62 = 63 pixels from the middle, just before the edge at 64, so it isn't cut
  // off.
  glow.Shadow(Circle({64, 64}, 1), {0, 0}, 62, White);
  sheet.Add("Glow", glow);

  Drawing dot(32, 32);
  dot.Fill(Circle({16, 16}, 13), White, {0.8f, 0.8f, 0.8f});
  sheet.Add("Dot", dot);
}

void DrawIcons(Sheet& sheet) {
  Drawing gold(64, 64);
  gold.Shadow(Circle({32, 31}, 25), {0, -2}, 5, Dark(0.5f));
  gold.Fill(Circle({32, 32}, 26), {1, 0.85f, 0.35f}, {0.85f, 0.52f, 0.1f});
  gold.Outline(Circle({32, 32}, 26), 3, {1, 0.95f, 0.65f}, {0.65f, 0.35f, 0.05f});
  gold.Fill(StarOf({32, 32}, 14, 7, 5), {1, 0.97f, 0.75f}, {1, 0.8f, 0.3f});
  sheet.Add("Gold", gold);

  Drawing gem(64, 64);
  Shape cut = Polygon({{18, 52}, {46, 52}, {58, 38}, {32, 8}, {6, 38}}, 1.5f);
  gem.Shadow(cut, {0, -2}, 5, Dark(0.5f));
  gem.Fill(cut, {0.55f, 0.95f, 1}, {0.1f, 0.4f, 0.95f});
  gem.Fill(Polygon({{22, 38}, {42, 38}, {32, 10}}, 0), Light(0.35f));
  // Shares the edge from {22, 38} to {42, 38} with the facet above, so the two see-through whites
  // meet without overlapping.
  gem.Fill(Polygon({{18, 52}, {46, 52}, {42, 38}, {22, 38}}, 0), Light(0.3f));
  sheet.Add("Gem", gem);

  Drawing star(64, 64);
  star.Shadow(StarOf({32, 31}, 28, 13, 5), {0, -2}, 4, Dark(0.5f));
  star.Fill(StarOf({32, 31}, 28, 13, 5), {1, 0.93f, 0.5f}, {1, 0.6f, 0.12f});
  sheet.Add("Star", star);
}

// Emblems for cards: a shield with a sign.
void DrawHeroes(Sheet& sheet) {
  // The position in this list becomes the number in the sprite's name, "Hero0" to "Hero5": add new
  // ones at the end, or the others change their names.
  struct {
    Color Top, Bottom;
    Shape Sign;
  } heroes[] = {
      {{0.95f, 0.4f, 0.3f},
       {0.55f, 0.1f, 0.15f},
       Either(Line({44, 40}, {84, 92}, 9), Either(Line({42, 60}, {64, 42}, 8), Line({44, 40}, {36, 30}, 9)))},
      {{0.35f, 0.7f, 1},
       {0.1f, 0.25f, 0.65f},
       Either(Circle({64, 54}, 20), Polygon({{46, 62}, {82, 62}, {64, 98}}, 2))},
      {{0.45f, 0.85f, 0.45f},
       {0.08f, 0.4f, 0.25f},
       Without(Both(Circle({52, 64}, 36), Circle({82, 64}, 36)), Line({64, 30}, {64, 84}, 4))},
      {{0.8f, 0.55f, 1}, {0.32f, 0.12f, 0.6f}, Without(Circle({60, 64}, 30), Circle({74, 72}, 26))},
      {{1, 0.8f, 0.35f},
       {0.7f, 0.35f, 0.05f},
       Polygon({{72, 100}, {42, 58}, {62, 58}, {54, 26}, {86, 70}, {66, 70}}, 1)},
      {{0.6f, 0.68f, 0.8f}, {0.22f, 0.28f, 0.4f}, StarOf({64, 62}, 34, 15, 6)},
  };
  int number = 0;
  for (const auto& hero : heroes) {
    Drawing drawing(128, 128);
    // The box gives the top and the sides; its lower end lies outside the picture. The circles, 36
    // to either side of the middle, cut the bottom to a point where they cross: 92 - sqrt(86² -
    // 36²), about 14.
    Shape shield = Both(Box({16, -40}, {112, 118}, 14), Both(Circle({28, 92}, 86), Circle({100, 92}, 86)));
    drawing.Shadow(shield, {0, -3}, 8, Dark(0.5f));
    drawing.Fill(shield, hero.Top, hero.Bottom);
    drawing.Outline(shield, 5, {1, 0.95f, 0.8f}, {0.75f, 0.55f, 0.3f});
    // Has to come after the shield, as it falls onto it.
    drawing.Shadow(hero.Sign, {0, -3}, 4, Dark(0.35f));
    drawing.Fill(hero.Sign, White, {0.9f, 0.88f, 0.8f});
    sheet.Add("Hero" + std::to_string(number++), drawing);
  }
}

}  // namespace

int main(int count, char** arguments) {
  // The program's own name counts too, so this asks for exactly one folder.
  if (count != 2) {
    std::fputs("art FOLDER: draws Common.png and Common.atlas there\n", stderr);
    return 1;
  }
  Sheet sheet;
  DrawBoxes(sheet);
  DrawControls(sheet);
  DrawIcons(sheet);
  DrawHeroes(sheet);
  sheet.Save(arguments[1]);
}
