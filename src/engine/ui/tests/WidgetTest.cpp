/*
 * Builds widgets on a screen and checks their sizes, drawing order, geometry and pixels. Some
 * results are right inside the call that sets a value, such as the width of a label or the place
 * after a new pivot; others need a Frame first, as geometry and pixels come from drawing. So the
 * tests change something, run frames where they are needed, and then read the built vertices or
 * the pixels at places worked out with OnScreen. Counters in handlers and in small subclasses show
 * how often something was built.
 */
#include "engine/draw/Camera.h"
#include "engine/draw/Png.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Texture.h"
#include "engine/io/Files.h"
#include "engine/scene/Template.h"
#include "engine/testing/ScreenTest.h"
#include "engine/ui/Backdrop.h"
#include "engine/ui/GlowEffect.h"
#include "engine/ui/GradientWidgetTexture.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Mask.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Root.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TweenWidget.h"
#include "engine/ui/Typewriter.h"

namespace engine::ui {

namespace {

class WidgetTest : public ScreenTest {
 protected:
  // This member hides the class engine::Screen inside the tests, which is why they write its full
  // name to change the window's size.
  Root* Screen = Root::Create("Screen");

  template <class T = Widget>
  T* Make(const std::string& name, SceneObject* parent = nullptr) {
    return SceneObject::Create(name, parent ? parent : Screen->Host())->Add<T>();
  }
};

// The design area is 2160 by 1080 units. The height is 1080 or, in windows that are narrower in
// proportion, what the full width asks for: 1280 by 720 gives 2160 * 720 / 1280 = 1215, and a
// square gives 2160.
TEST_F(WidgetTest, TheWholeDesignAreaStaysVisible) {
  struct {
    int Width, Height;
    float ActiveHeight;
  } screens[] = {{2160, 1080, 1080}, {1280, 720, 1215}, {2340, 1080, 1080}, {1000, 1000, 2160}};
  for (const auto& size : screens) {
    engine::Screen::SetSize(size.Width, size.Height);
    EXPECT_FLOAT_EQ(Screen->ActiveHeight(), size.ActiveHeight);
    // Whatever the window, the screen is two world units high, so the root's scale is 2 divided by
    // its height in units.
    EXPECT_FLOAT_EQ(Screen->Host()->LocalScale().x * size.ActiveHeight, 2);
    EXPECT_FLOAT_EQ(Screen->PixelSizeAdjustment(), size.ActiveHeight / size.Height);
  }
  Screen->FitsHeight = false;
  engine::Screen::SetSize(2000, 1000);
  EXPECT_FLOAT_EQ(Screen->ActiveHeight(), 1080);
}

TEST_F(WidgetTest, ABackdropThatStandsAsideCoversTheWindow) {
  SceneObject* original = ReadTemplate("Dialog", R"({ "DesignArea": {}, "children": [
      { "name": "Backdrop", "position": [200, 0, 0], "Backdrop": { "Width": 2400, "Height": 1080 } } ] })");
  SceneObject* dialog = Instantiate(original, Screen->Host());
  auto* backdrop = dialog->GetInTree<Backdrop>();
  // The backdrop may stand aside by half of what it is wider than the window: at 2200 that is
  // (2400 - 2200) / 2 = 100. At 1600 it would be 400, so the 200 of the template stays. The last
  // round shows that this wish isn't lost in between.
  for (auto [width, aside] : {std::pair(1600, 200.f), {2400, 0.f}, {2200, 100.f}, {1600, 200.f}}) {
    engine::Screen::SetSize(width, 1080);
    EXPECT_FLOAT_EQ(backdrop->Host()->LocalPosition().x, aside) << width;
  }
  DestroyNow(original);
}

TEST_F(WidgetTest, SeveralScreensDrawEachThingOnce) {
  auto* image = Make<Image>("Image");
  image->SetTexture(Texture::White());
  image->SetColor({1, 1, 1, 0.5f});
  Vector2 middle = OnScreen(image->Host());
  Root* second = Root::Create("Second");
  Frame();
  // White at half alpha gives 128 when it is drawn once; drawn again by the second screen it would
  // come to about 191.
  EXPECT_NEAR(Pixel(middle.x, middle.y).R, 128, 1);
  DestroyNow(Screen->Host());  // the second one draws on alone
  image = Make<Image>("Image", second->Host());
  image->SetTexture(Texture::White());
  Frame();
  EXPECT_EQ(Pixel(middle.x, middle.y), Color32());

  // A film covers all of that, but not its own controls.
  auto* film = SceneObject::Create("Film")->Add<Camera>();
  // The film's camera comes after the screens and clears with red, which wipes out what they have
  // drawn. The controls' camera has a later order still and leaves the red around its image.
  film->ClearColor = {1, 0, 0};
  film->CullingMask = Layers::Mask({"Movie"});
  film->Order = 1;
  Layers::Declare("MovieControls", "Movie");
  Root* controls = Root::Create("Controls", {"MovieControls"});
  controls->Camera()->Order = 2;
  image = Make<Image>("Skip", controls->Host());
  image->SetTexture(Texture::White());
  image->SetColor({0, 1, 0});
  Frame();
  EXPECT_EQ(Pixel(middle.x, middle.y), (Color32{0, 255, 0}));
  EXPECT_EQ(Pixel(10, 10), (Color32{255, 0, 0}));
}

TEST_F(WidgetTest, SizeAndPivotAreRightAtOnce) {
  auto* widget = Make("Box");
  widget->SetSize(200, 100);
  widget->Host()->SetLocalPosition({50, 0, 0});
  Rect before = widget->Area();
  EXPECT_EQ(before, Rect(-100, -50, 200, 100));
  // The pivot moves from the centre to the upper left corner, 100 to the left and 50 up, so the
  // position becomes (50 - 100, 0 + 50). Area is measured from the pivot and shifts the other way.
  widget->SetPivot({0, 1});  // the widget stays where it is
  EXPECT_EQ(widget->Host()->LocalPosition(), Vector3(-50, 50, 0));
  EXPECT_EQ(widget->Area(), Rect(0, -100, 200, 100));
}

TEST_F(WidgetTest, EdgesFollowTheirTarget) {
  auto* frame = Make("Frame");
  frame->SetSize(400, 300);
  auto* widget = Make("Inside", frame->Host());
  // The offsets are for left, right, bottom and top: 400 - 10 - 10 = 380 wide and 300 - 20 - 20 =
  // 260 high. The first result is there at once, while later changes of the frame are followed in
  // the next Frame.
  widget->TieEdges(frame->Host(), 10, -10, 20, -20);
  EXPECT_NEAR(widget->Width(), 380, 0.01f);
  EXPECT_NEAR(widget->Height(), 260, 0.01f);
  frame->SetSize(600, 300);
  frame->Host()->SetLocalPosition({70, 0, 0});
  Frame();
  EXPECT_NEAR(widget->Width(), 580, 0.01f);

  auto* corner = Make("Corner");
  corner->SetSize(50, 50);
  // A single tied edge moves the widget and doesn't stretch it. Its right edge is 5 inside the
  // border and its centre 25 further in, which makes 30.
  corner->TieEdge(Side::Right, Screen->Host(), 1, -5);
  EXPECT_NEAR(corner->Host()->LocalPosition().x, Screen->ActiveSize().x / 2 - 30, 0.01f);
  EXPECT_EQ(corner->Width(), 50);
}

// Counts how often its geometry is asked for and adds none of its own.
class Counter : public Widget {
 public:
  int Fills = 0;

 private:
  void Fill(Geometry&) override { ++Fills; }
};

TEST_F(WidgetTest, OnlyChangedWidgetsAreBuiltAgain) {
  auto* group = Make<Panel>("Panel");
  auto* first = Make<Counter>("First", group->Host());
  auto* second = Make<Counter>("Second", group->Host());
  Frames(3);
  EXPECT_EQ(first->Fills, 1);
  // Two changes before the same frame cost one build, and moving the second widget costs none.
  first->SetWidth(7);
  first->SetColor({1, 0, 0});
  second->Host()->SetLocalPosition({5, 5, 0});
  Frames(3);
  EXPECT_EQ(first->Fills, 2);
  EXPECT_EQ(second->Fills, 1);
  // The alpha of the panel goes into the widgets' geometry, so both are built once more.
  group->SetAlpha(0.5f);
  Frames(3);
  EXPECT_EQ(first->Fills, 3);
  EXPECT_EQ(second->Fills, 2);
  EXPECT_FLOAT_EQ(second->FinalAlpha(), 0.5f);
}

TEST_F(WidgetTest, WidgetsTakeThePlaceOfTheirPanel) {
  auto* dialog = Make<Panel>("Dialog");
  dialog->SetDepth(1000001);
  dialog->Host()->SetLayer(Layers::Number("Dialog"));
  auto* list = Make<Panel>("List", dialog->Host());
  list->SetDepth(1000002);
  auto* widget = Make("Widget", list->Host());
  auto* behind = Make("Behind", dialog->Host());
  behind->SetDepth(500);
  // The widget's own depth doesn't matter here: its panel's 1000002 is above the dialog's 1000001,
  // and that outweighs the 500 of the other widget.
  EXPECT_GT(widget->Order(), behind->Order());
  // A tip moves only its root to another layer.
  dialog->Host()->SetLayer(Layers::Number("OverDialog"));
  // Neither the list nor the widget was given the new layer; the place comes from the root of the
  // dialog.
  EXPECT_EQ(widget->Order().Layer, Layers::Place(Layers::Number("OverDialog")));
  // A panel with a sorting order stands among the models of the dialog, in front of its widgets.
  list->SetDepth(0);
  list->SetSortingOrder(5);
  EXPECT_GT(widget->Order(), behind->Order());
  auto* next = Make<Panel>("Next");
  next->SetDepth(1000002);
  next->Host()->SetLayer(Layers::Number("OverDialog"));
  // The list sorts inside its dialog, so the whole dialog with depth 1000001 stays behind the next
  // panel with 1000002, whatever sorting order the list has.
  EXPECT_LT(widget->Order(), Make("Front", next->Host())->Order());
}

TEST_F(WidgetTest, ASpriteStretchesRepeatsOrKeepsItsBorders) {
  auto* atlas = new Atlas(new Texture(64, 64));
  atlas->Add("Plain", {0, 0, 32, 32});
  atlas->Add("Frame", {0, 0, 32, 32}, {8, 8, 8, 8});
  // The last four numbers are pixels cut off at the left, bottom, right and top. The picture
  // counts as 4 + 16 + 12 = 32 wide and 0 + 16 + 16 = 32 high.
  atlas->Add("Cut", {32, 0, 16, 16}, Vector4(0), {4, 0, 12, 16});
  // Drawn with two pixels for each point, and with a shadow below.
  engine::Sprite* button = atlas->Add("Button", {0, 0, 64, 64}, {8, 8, 8, 8}, {0, -4, 0, 0});
  button->Zoom = 2;
  button->BordersGrow = true;
  auto* sprite = Make<Sprite>("Sprite");
  sprite->SetAtlas(atlas);
  sprite->SetSize(64, 64);
  std::vector<Vertex> vertices;
  // Copies the corners each time the sprite is built, so a Frame has to follow a change before
  // they are looked at.
  sprite->OnPostFill += {Nobody, [&](Widget*, std::vector<Vertex>& built) { vertices = built; }};

  sprite->SetSpriteName("Plain");
  Frame();
  ASSERT_EQ(vertices.size(), 4u);
  EXPECT_EQ(vertices[0].Position, Vector3(-32, -32, 0));
  EXPECT_EQ(vertices[2].Position, Vector3(32, 32, 0));
  sprite->SetSpriteName("Frame");
  Frame();
  // Borders split the picture into nine quads of four corners. Corner 2 is the inner one of the
  // lower left quad: -32 + 8 = -24, and in the texture 8 / 64 = 0.125.
  ASSERT_EQ(vertices.size(), 36u);
  EXPECT_EQ(vertices[2].Position, Vector3(-24, -24, 0));
  EXPECT_EQ(vertices[2].UV, Vector2(0.125f, 0.125f));
  // Half the scale makes the border 4 wide instead of 8, so the inner corner moves out to -28.
  sprite->SetBorderScale(0.5f);
  Frame();
  EXPECT_EQ(vertices[2].Position, Vector3(-28, -28, 0));

  sprite->SetSpriteName("Button");
  // A scale of 0 doesn't make the borders vanish: they grow with the height here, as BordersGrow
  // asks.
  sprite->SetBorderScale(0);
  sprite->SetSize(200, 56);  // twice as high as drawn
  Frame();
  // The button is drawn 64 / 2 - 4 = 28 points high without its shadow, and 56 is twice that. So
  // the shadow reaches 8 below the edge at -28, and the border of 8 becomes 16, from -36 to -20.
  EXPECT_EQ(vertices[0].Position, Vector3(-100, -36, 0));
  EXPECT_EQ(vertices[2].Position, Vector3(-84, -20, 0));

  sprite->SetSpriteName("Plain");
  sprite->SetTiled(true);
  // At a width of 48 there are one and a half tiles of 32, so two quads; the second ends after 16
  // of the 64 texture pixels, at 0.25.
  sprite->SetSize(48, 32);
  Frame();
  ASSERT_EQ(vertices.size(), 8u);
  EXPECT_FLOAT_EQ(vertices[7].UV.x, 0.25f);  // half of the second tile

  sprite->SetTiled(false);
  sprite->SetSpriteName("Cut");  // the cut-off pixels count
  sprite->MakePixelPerfect();
  Frame();
  EXPECT_EQ(sprite->ImageSize(), Vector2(32, 32));
  // The size is now 32 by 32 with its lower left at (-16, -16); the four cut-off pixels at the
  // left stay empty, so drawing starts at -12.
  EXPECT_EQ(vertices[0].Position, Vector3(-12, -16, 0));
  sprite->SetSpriteName("");
  Frame();
  EXPECT_TRUE(vertices.empty());
  ExpectError("shows the picture 'Mising', which doesn't exist");
  // An unknown name is reported and still draws one quad, while an empty name draws nothing.
  sprite->SetSpriteName("Mising");
  Frame();
  EXPECT_EQ(vertices.size(), 4u);
  // The texture is reached through the atlas, so it has to go first.
  DestroyNow(atlas->Texture());
  DestroyNow(atlas);
}

// ShrinkToFit takes the font size from the width, and the width comes from two edges tied to a
// turning window. If rounding made that width waver, the text would change its size from frame to
// frame.
TEST_F(WidgetTest, ATitleBetweenTwoEdgesKeepsItsSizeWhileItsWindowSwings) {
  auto* window = Make("Window");
  window->SetSize(500, 100);
  auto* title = Make<Label>("Title", window->Host());
  title->SetOverflow(TextOverflow::ShrinkToFit);
  title->SetSize(500, 0);  // of any height
  title->SetText("All yours!");
  // Taken before the edges are tied, so the loop also checks that tying them to a window of the
  // same width changes nothing.
  float fontSize = title->Layout().FontSize();
  title->TieEdge(Side::Left, window->Host(), 0);
  title->TieEdge(Side::Right, window->Host(), 1);
  for (int frame = 0; frame < 60; ++frame) {
    window->Host()->SetLocalEuler({0, 0, std::sin(0.1f * static_cast<float>(frame))});
    Frame();
    ASSERT_EQ(title->Layout().FontSize(), fontSize) << "in frame " << frame;
  }
}

TEST_F(WidgetTest, AStandInMayComeFromAnotherFolderOfDrawings) {
  Files::UseFolders({TestFolder() + "/package", TestFolder(), TestFolder()});
  std::vector<uint8_t> png = WritePng({1, 1, std::vector<Color32>(1)});
  std::string folder = Files::PackageFolder() + "/drawn/art/";
  for (std::string name : {"plain", "pressed"}) {
    Files::Write(folder + name + ".png", std::string(png.begin(), png.end()));
    Files::Write(folder + name + ".atlas", R"({"sprites": {")" + name + R"(": {"pixels": [0, 0, 1, 1]}}})");
  }
  Files::Write(folder + "drawings.txt", "plain art/plain\npressed art/pressed\n");

  auto* sprite = Make<Sprite>("Sprite");
  sprite->SetSpriteName("plain");
  const engine::Sprite* plain = sprite->Image();
  ASSERT_TRUE(plain);
  sprite->SetStandIn("pressed");
  EXPECT_TRUE(sprite->Image());
  EXPECT_NE(sprite->Image(), plain);
  sprite->SetStandIn("");
  EXPECT_EQ(sprite->Image(), plain);
}

TEST_F(WidgetTest, DrawingsStandInTexts) {
  auto* label = Make<Label>("Label");
  label->SetText("250 [icon-gold] and 3 [icon-gems]");
  ASSERT_EQ(label->Host()->ChildCount(), 2);
  SceneObject *gold = label->Host()->Child(0), *gems = label->Host()->Child(1);
  EXPECT_EQ(gems->Get<Sprite>()->SpriteName(), "icon-gems");
  // The icon stands after the "250 ", so it is more than one font size away from the label's left
  // edge, but still in the left half.
  EXPECT_GT(gold->LocalPosition().x, -label->Width() / 2 + label->FontSize());
  EXPECT_LT(gold->LocalPosition().x, 0);
  EXPECT_LT(gems->LocalPosition().x, label->Width() / 2);
  EXPECT_NEAR(gems->LocalPosition().y, 0, label->FontSize() / 4);

  // The first icon's object is used again under a new name, and the one left over is switched off
  // instead of destroyed.
  label->SetText("[icon-mana] only");
  EXPECT_EQ(gold->Get<Sprite>()->SpriteName(), "icon-mana");
  EXPECT_FALSE(gems->IsActive());
}

TEST_F(WidgetTest, ALabelIsMeasuredInsideTheCall) {
  auto* label = Make<Label>("Label");
  label->SetText("Gold");
  float width = label->Width();
  EXPECT_GT(width, 20);
  EXPECT_EQ(label->PrintedSize(), Vector2(width, label->Height()));
  label->SetText("Gold Gold");
  EXPECT_GT(label->Width(), width * 1.8f);

  label->SetOverflow(TextOverflow::GrowHeight);
  // The width holds one "Gold" but not two, so there are two lines. The given height of 10 doesn't
  // last, because GrowHeight sets it from the text.
  label->SetSize(width * 1.2f, 10);
  EXPECT_EQ(label->Layout().LineCount(), 2);
  EXPECT_FLOAT_EQ(label->Width(), width * 1.2f);
  EXPECT_GT(label->Height(), 50);

  size_t quads = 0;
  label->OnPostFill += {Nobody, [&](Widget*, std::vector<Vertex>& vertices) { quads = vertices.size() / 4; }};
  label->SetOutline({0, 0, 0}, 2);
  Frame();
  // Eight letters make eight quads, even with the outline.
  EXPECT_EQ(quads, 8u);  // white space has none
  auto* writer = label->Host()->Add<Typewriter>();
  writer->LettersInSecond = 10;
  int visible = 0;
  // Letters that are still to come keep their quads with alpha 0, so it is the visible ones that
  // are counted, by the first corner of each quad.
  label->OnPostFill += {Nobody, [&](Widget*, std::vector<Vertex>& vertices) {
                          visible = 0;
                          for (size_t i = 0; i < vertices.size(); i += 4) visible += vertices[i].Color.A > 0;
                        }};
  // Ten letters in a second give 3.5 after 0.35 seconds, and only whole letters appear.
  Frame(0.35f);
  EXPECT_EQ(visible, 3);
  EXPECT_TRUE(RunUntil([&] { return !writer->IsRunning(); }));
  Frame();
  EXPECT_EQ(visible, 8);
}

TEST_F(WidgetTest, AMaskAndAClockShowAPartOfTheWidget) {
  auto* image = Make<Image>("Image");
  image->SetTexture(Texture::White());
  image->SetSize(200, 200);
  // Adds up the areas of the drawn triangles, each half the length of the cross product of two
  // sides. So it works for whatever shape the effects leave, as long as three corners in a row
  // make a triangle.
  auto shown = [&] {
    Frame();
    float area = 0;
    const std::vector<Vertex>& corners = image->Drawn().Geometry.Vertices;
    for (size_t i = 0; i < corners.size(); i += 3)
      area += glm::length(glm::cross(corners[i + 1].Position - corners[i].Position,
                                     corners[i + 2].Position - corners[i].Position)) /
              2;
    return area;
  };
  auto* mask = image->Host()->Add<Mask>();
  mask->Radius = 100;
  // The round edge is made of straight pieces, so the area only comes near pi * 100 * 100, about
  // 31416.
  EXPECT_NEAR(shown(), glm::pi<float>() * 100 * 100, 300);
  auto* clock = image->Host()->Add<RadialFill>();
  clock->SetValue(0.25f);
  // Both effects work together: the clock leaves a quarter of the circle, about 7854, and not a
  // quarter of the square, which would be 10000.
  EXPECT_NEAR(shown(), glm::pi<float>() * 100 * 100 / 4, 100);
  for (const Vertex& corner : image->Drawn().Geometry.Vertices)
    EXPECT_TRUE(corner.Position.x < 0.01f && corner.Position.y > -0.01f) << "the last quarter of a turn";
  clock->SetValue(0.75f);
  EXPECT_NEAR(shown(), glm::pi<float>() * 100 * 100 * 3 / 4, 300);
}

// Moves the whole mesh 200 to the right and remembers how many corners it was given.
class Shift : public MeshEffect {
 public:
  size_t Corners = 0;
  void ChangeMesh(Triangles& triangles) override {
    Corners = triangles.size();
    for (Corner& corner : triangles) corner.Position.x += 200;
  }
};

TEST_F(WidgetTest, AGlowHasRoomAroundThePicture) {
  auto* sprite = Make<Sprite>("Gold");
  sprite->SetSpriteName("plain");
  sprite->SetSize(100, 80);
  auto* glow = sprite->Host()->Add<GlowEffect>();
  Frame();
  Frame();
  auto* light = sprite->Host()->GetInTree<GlowEffectInstance>();
  const Rect area = light->Area();
  // The light needs room for the glow on both sides of the picture, hence twice GlowSize on top of
  // the width of 100.
  EXPECT_GE(area.Width, 100 + 2 * glow->GlowSize);
  EXPECT_EQ(light->Drawn().Geometry.UVLimits.size(), light->Drawn().Geometry.Vertices.size());
  EXPECT_LT(light->Order(), sprite->Order()) << "it lies beneath";
  glow->Blink(1, 2, 30);
  RunSeconds(0.5f);
  // Halfway through the blink of one second the size is halfway between 2 and 30, which is 16.
  EXPECT_NEAR(glow->PresentSize(), 16, 2);
  glow->SetEnabled(false);
  EXPECT_FALSE(light->IsShown());
}

TEST_F(WidgetTest, MeshEffectsChangeTheTriangles) {
  auto* image = Make<Image>("Image");
  image->SetTexture(Texture::White());
  int notices = 0;
  image->OnVerticesChanged += {Nobody, [&] { ++notices; }};
  image->OnMaterialChanged += {Nobody, [&] { notices += 100; }};
  Frame();
  Vector2 middle = OnScreen(image->Host()), right = middle + Vector2(200, 0) / Screen->PixelSizeAdjustment();
  Color32 white{255, 255, 255, 255};
  EXPECT_EQ(Pixel(middle.x, middle.y), white);
  EXPECT_NE(Pixel(right.x, right.y), white);
  auto* effect = image->Host()->Add<Shift>();
  Frame();
  // The effect is given triangles, so the one quad of the image arrives as two of them with six
  // corners.
  EXPECT_EQ(effect->Corners, 6u);
  EXPECT_NE(Pixel(middle.x, middle.y), white);
  EXPECT_EQ(Pixel(right.x, right.y), white);
  // The first build tells of its vertices and its material, 1 + 100. The effect changes only the
  // vertices, which adds 1.
  EXPECT_EQ(notices, 102);
}

TEST_F(WidgetTest, AnImageMayHaveAColourInEachCorner) {
  auto* image = Make<GradientWidgetTexture>("Sky");
  image->SetTexture(Texture::White());
  image->SetSize(400, 400);
  const Color red(1, 0, 0), blue(0, 0, 1);
  image->SetColorA(red);
  image->SetColorC(blue);
  const Vector2 middle = OnScreen(image->Host());
  // The image reaches 200 units from its middle; 199 is just inside the edge.
  const float reach = 199 / Screen->PixelSizeAdjustment();
  auto colorAt = [&](float x, float y) {
    Frame();
    const Color32 pixel = Pixel(middle.x + x * reach, middle.y + y * reach);
    // The colours blend from corner to corner, so one unit inside they aren't quite pure, and each
    // channel is only asked whether it is above the half.
    return std::array{pixel.R > 128, pixel.G > 128, pixel.B > 128};
  };
  EXPECT_EQ(colorAt(-1, -1), (std::array{true, false, false}));
  // No colour was set for this corner yet, so it still shows the white of the texture; SetColorB
  // below turns it blue.
  EXPECT_EQ(colorAt(-1, 1), (std::array{true, true, true}));
  EXPECT_EQ(colorAt(1, 1), (std::array{false, false, true}));
  image->SetColorB(blue);
  EXPECT_EQ(colorAt(-1, 1), (std::array{false, false, true}));
}

TEST_F(WidgetTest, AGroupIsColouredByItsFirstWidget) {
  auto* group = SceneObject::Create("Group", Screen->Host());
  auto* image = SceneObject::Create("Image", group)->Add<Image>();
  const Color red(1, 0, 0), blue(0, 0, 1);
  // The group has no widget of its own, so the colour goes to the one beneath it. With a duration
  // of 0 the tween is at its end, blue, inside the call and switches itself off.
  auto* tween = TweenGradient::Begin(group, 0, Gradient({{0, red}, {1, blue}}, {}));
  EXPECT_EQ(image->Color(), blue);
  EXPECT_FALSE(tween->IsEnabled());
}

TEST_F(WidgetTest, WidgetsFollowTheirObjectIntoAnotherPanel) {
  auto* image = Make<Image>("Image");
  image->SetTexture(Texture::White());
  Vector2 middle = OnScreen(image->Host());
  Color32 white{255, 255, 255, 255};
  auto* window = Make<Panel>("Window");
  window->SetClipping(true);
  window->SetClipRegion({500, 0}, {100, 100});
  Frame();
  // The window clips to a region around x = 500, but the image isn't in it yet and so is drawn in
  // the middle.
  EXPECT_EQ(Pixel(middle.x, middle.y), white);
  image->Host()->SetParent(window->Host());
  Frame();
  EXPECT_NE(Pixel(middle.x, middle.y), white);  // clipped away
  // Moves the region by -500, back over the image in the middle.
  window->SetClipOffset({-500, 0});
  Frame();
  EXPECT_EQ(Pixel(middle.x, middle.y), white);
  window->SetAlpha(0);
  Frame();
  EXPECT_NE(Pixel(middle.x, middle.y), white);
  // With the panel go both its clipping and its alpha of 0, so the image is seen again.
  DestroyNow(window);  // only the component: its widgets fall to the panel above
  Frame();
  EXPECT_EQ(Pixel(middle.x, middle.y), white);
}

TEST_F(WidgetTest, APanelThatGoesLeavesNoClippingBehind) {
  // At 160 by 90 the screen is 1215 units high, so one pixel is 13.5 units and the clip region of
  // 10 is smaller than a pixel. The pixel at 20 is 60 pixels, or 810 units, left of the middle,
  // still on the image, which reaches 1000.
  engine::Screen::SetSize(160, 90);
  Color32 white{255, 255, 255};
  auto* panel = Make<Panel>("Panel");
  panel->SetClipping(true);
  panel->SetClipRegion({0, 0}, {10, 10});
  auto* image = Make<Image>("Image", panel->Host());
  image->SetTexture(Texture::White());
  image->SetSize(2000, 1000);
  Frame();
  EXPECT_NE(Pixel(20, 45), white);
  // Destroy doesn't act as DestroyNow does, so frames have to pass before the result can be seen.
  Destroy(panel);
  Frames(2);
  EXPECT_EQ(Pixel(20, 45), white);
}

TEST_F(WidgetTest, AWidgetMayEndWhileItIsBuilt) {
  auto* image = Make<Image>("Image");
  image->SetTexture(Texture::White());
  // The handler ends its own widget in the middle of a build. It holds a copy of the pointer, and
  // the frames after that must do without the widget.
  image->OnPostFill += {Nobody, [=](Widget*, std::vector<Vertex>&) { DestroyNow(image->Host()); }};
  Frames(3);
  EXPECT_EQ(World::FindObject("Image"), nullptr);
}

TEST_F(WidgetTest, BarsClampTheirValue) {
  auto* bar = Make<ProgressBar>("Bar");
  bar->Foreground = Make("Foreground", bar->Host());
  // Comparisons with a NaN are false, so it slips through a plain check against 0 and 1; here it
  // has to end as 0 as well.
  for (auto [value, shown] : {std::pair(0.4f, 0.4f), {2.f, 1.f}, {-1.f, 0.f}, {std::nanf(""), 0.f}}) {
    bar->SetValue(value);
    EXPECT_EQ(bar->Value(), shown);
    EXPECT_EQ(bar->Foreground->DrawRegion().z, shown);
  }
}

TEST_F(WidgetTest, GridsAndTablesCloseGaps) {
  auto* grid = Make<Grid>("Grid");
  grid->CellWidth = 100;
  grid->CellHeight = 50;
  grid->ItemsInLine = 2;
  std::vector<Widget*> cells;
  for (std::string name : {"d", "a", "c", "b"}) cells.push_back(Make(name, grid->Host()));
  grid->Reposition();
  // The fourth cell is in the second column of the second line: 100 to the right and 50 down.
  EXPECT_EQ(cells[3]->Host()->LocalPosition(), Vector3(100, -50, 0));
  cells[0]->Host()->SetActive(false);
  Destroy(cells[1]->Host());
  int notices = 0;
  // Declared before it gets its function, so that the function can name it and remove it while it
  // is being called. The second Reposition then finds no listener, which leaves one notice.
  Callback<> listener;
  listener = {Nobody, [&] {
                ++notices;
                grid->OnRepositioned -= listener;
              }};
  grid->OnRepositioned += listener;
  grid->Reposition();
  grid->Reposition();
  EXPECT_EQ(notices, 1);
  // The switched-off cell and the destroyed one leave no gap, so the third cell moves to the
  // front.
  EXPECT_EQ(cells[2]->Host()->LocalPosition(), Vector3(0, 0, 0));
  grid->Comparison = [](SceneObject* a, SceneObject* b) { return a->Name() < b->Name(); };
  grid->RepositionLater();
  Frame();
  // Sorted by name, b comes before c although it was made later. RepositionLater leaves the work
  // to the next frame.
  EXPECT_EQ(cells[3]->Host()->LocalPosition(), Vector3(0, 0, 0));
  grid->IsCentered = true;
  grid->Reposition();
  // Two cells of 100 stand in the line, so centred they are at -50 and 50.
  EXPECT_EQ(cells[3]->Host()->LocalPosition(), Vector3(-50, 0, 0));

  auto* table = Make<Table>("Table");
  table->Columns = 2;
  for (int i = 0; i < 4; ++i) Make("Cell", table->Host())->SetSize(10.f * (i + 1), 20);
  table->Reposition();
  // The first column is as wide as its widest cell, 30, and the fourth cell is 40 wide, so its
  // centre is at 30 + 20. One line of 20 and half of the next give -30.
  EXPECT_NEAR(table->Host()->Child(3)->LocalPosition().x, 30 + 20, 0.01f);
  EXPECT_NEAR(table->Host()->Child(3)->LocalPosition().y, -30, 0.01f);
}

TEST_F(WidgetTest, TextsAreDrawnForThePixelsOfTheScreen) {
  engine::Screen::SetSize(1280, 720);
  auto* label = Make<Label>("Label");
  label->SetText("Gold");
  Frames(3);
  // Both sizes have the same proportions, so the label's size in units doesn't change, and only
  // the finer pixels give a reason to draw the letters anew.
  engine::Screen::SetSize(1920, 1080);  // the units stay
  Frames(3);
  Vector2 letter = label->Drawn().Geometry.Vertices[0].UV;
  // Forces a build. If it gives another place in the texture, the label had still been using the
  // letters of the small window.
  label->MarkChanged();
  Frame();
  EXPECT_EQ(label->Drawn().Geometry.Vertices[0].UV, letter) << "it was not drawn anew";
}

TEST_F(WidgetTest, ATextThatPopsUpIsThereBeforeItRests) {
  auto* label = Make<Label>("Label");
  // At scale 0 the text covers no pixels. The loop then lets it grow but stops at 0.9, so the
  // letters have to be there while the scale is still changing.
  label->Host()->SetLocalScale({0, 0, 1});
  label->SetText("Gold");
  Frames(3);
  for (float size : {0.3f, 0.6f, 0.9f}) {
    label->Host()->SetLocalScale({size, size, 1});
    Frame();
  }
  EXPECT_FALSE(label->Drawn().Geometry.Vertices.empty());
}

}  // namespace

}  // namespace engine::ui
