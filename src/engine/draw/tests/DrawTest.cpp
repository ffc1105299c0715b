/*
 * Draws small scenes and compares single pixels, draw statistics and memory figures with values
 * worked out by hand. The fixture sets up a screen of 200 x 100 pixels and a camera for it, so a
 * world unit is 100 pixels and the origin lies at pixel (100, 50). Tests build squares or raw draw
 * items, read a pixel, change something and read again, so later checks in a test depend on the
 * earlier steps. Assets passed to Keep are destroyed with the fixture.
 */
#include "engine/draw/Atlas.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DeveloperGui.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Input.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/Png.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/testing/EngineTest.h"

namespace engine {
namespace {

constexpr Color32 Red{255, 0, 0}, Green{0, 255, 0}, Blue{0, 0, 255}, Black{0, 0, 0};

// The least that a panel needs to take part in the order: its host's layer, then a depth that a
// test can set.
class Panel : public Component, public DrawGroup {
 public:
  int Depth = 0;
  DrawOrder GroupOrder() const override {
    return {.Layer = Layers::Place(Host()->Layer()), .PanelDepth = Depth};
  }
  int GroupLayer() const override { return Host()->Layer(); }
};

// A screen of 200 x 100 pixels that shows 2 x 1 world units.
class DrawTest : public EngineTest {
 protected:
  DrawTest() {
    Screen::SetSize(200, 100);
    View = AddCamera();
  }
  ~DrawTest() override {
    for (Ref<Object>& asset : Assets) DestroyNow(asset);
  }

  // Destroys the asset at the end of the test.
  template <class T>
  T* Keep(T* asset) {
    // Hands the asset back, so that Keep can wrap the expression that creates it.
    Assets.emplace_back(asset);
    return asset;
  }

  Camera* AddCamera() {
    auto* camera = SceneObject::Create("Camera")->Add<Camera>();
    // This is half the height: the view is 1 unit high and, at 200 x 100 pixels, 2 units wide.
    camera->OrthographicSize = 0.5f;
    return camera;
  }

  // 20 x 20 pixels.
  SpriteRenderer* AddSquare(Color32 color, Vector2 position = Vector2(0), SceneObject* parent = nullptr) {
    auto* object = SceneObject::Create("Square", parent);
    object->SetPosition(Vector3(position, 0));
    // A scale of 20 gives 20 pixels, or 0.2 units, so a square reaches 0.1 units to each side of
    // its position.
    object->SetLocalScale({20, 20, 1});
    auto* renderer = object->Add<SpriteRenderer>();
    renderer->Sprite = Square;
    renderer->Color = color;
    return renderer;
  }

  Color32 Middle() { return Pixel(100, 50); }
  // Reading a pixel has the scene drawn, which brings the statistics up to date. Which pixel is
  // read makes no difference.
  int DrawCalls() {
    Pixel(0, 0);
    return DrawList::Get().Statistics().DrawCalls;
  }

  // Must be declared before Square, whose initializer already calls Keep: members are initialized
  // in the order of their declaration.
  std::vector<Ref<Object>> Assets;
  Camera* View;
  Sprite* Square = Keep(Sprite::Of(Texture::White()));
};

// The position (0.5, 0.3) lies 50 pixels right of the middle and 30 above it, at pixel (150, 80).
TEST_F(DrawTest, DrawsSpritesWhereTheCameraSeesThem) {
  AddSquare(Red, {-0.5f, 0});
  SpriteRenderer* green = AddSquare(Green, {0.5f, 0.3f});
  EXPECT_EQ(Pixel(50, 50), Red);
  EXPECT_EQ(Pixel(150, 80), Green);
  EXPECT_EQ(Middle(), Black);
  Vector3 pixel = View->WorldToScreen(green->Host()->Position());
  EXPECT_NEAR(pixel.x, 150, 0.01f);
  EXPECT_NEAR(pixel.y, 80, 0.01f);
  EXPECT_TRUE(Approximately(View->ScreenToWorld(pixel), green->Host()->Position()));

  EXPECT_TRUE(green->IsVisible());
  // The square now spans 1.1 to 1.3, and the view ends at 1.
  green->Host()->SetPosition({1.2f, 0, 0});
  EXPECT_FALSE(green->IsVisible());
  EXPECT_EQ(Pixel(150, 80), Black);
}

// Climbs from the weakest rule to the strongest: time of creation, sorting order, sorting layer,
// and the object's own layer. Each step turns the result round against the rule before.
TEST_F(DrawTest, LaterInTheOrderCoversEarlier) {
  SpriteRenderer* first = AddSquare(Red);
  SpriteRenderer* second = AddSquare(Green);
  EXPECT_EQ(Middle(), Green) << "of equals, the later created one lies on top";
  first->SortingOrder = 1;
  EXPECT_EQ(Middle(), Red);
  // Red keeps its higher sorting order, yet this sorting layer puts it behind.
  first->SortingLayer = "ParallaxLayers";
  EXPECT_EQ(Middle(), Green);
  first->Host()->SetLayer(Layers::Number("Characters"));
  EXPECT_EQ(Middle(), Red);
  // The new layer has to end up above GlassPane, but still below Loading, which the last check
  // shows.
  second->Host()->SetLayer(Layers::Declare("Tutorial", "GlassPane"));
  first->Host()->SetLayer(Layers::Number("GlassPane"));
  EXPECT_EQ(Middle(), Green);
  first->Host()->SetLayer(Layers::Number("Loading"));
  EXPECT_EQ(Middle(), Red);
}

// Three things lie on the middle pixel in turn, and the panel's depth decides before anything the
// model says about itself.
TEST_F(DrawTest, AModelStandsWithThePanelThatHoldsIt) {
  auto* dialog = SceneObject::Create("Dialog")->Add<Panel>();
  auto* next = SceneObject::Create("Next")->Add<Panel>();
  dialog->Host()->SetLayer(Layers::Number("Dialog"));
  next->Host()->SetLayer(Layers::Number("Dialog"));
  next->Depth = 10;
  SpriteRenderer* model = AddSquare(Red, Vector2(0), dialog->Host());
  // A higher layer and a high order, which would lift the model over the blue square if it
  // belonged to no panel.
  model->Host()->SetLayer(Layers::Number("OverDialog"));
  model->SortingOrder = 98;
  AddSquare(Blue, Vector2(0), next->Host());
  EXPECT_EQ(Middle(), Blue) << "neither its layer nor its order lifts it over the next dialog";

  DrawItem widget;
  widget.Geometry.AddQuad({-0.1f, -0.1f, 0.2f, 0.2f}, {0, 0, 1, 1}, Green);
  widget.Order = next->GroupOrder();
  // The widget gets a great depth and the latest possible creation, so it's not for want of these
  // that it stays behind the model.
  widget.Order.Depth = 1000;
  widget.Order.Created = std::numeric_limits<int>::max();
  widget.Show(nullptr);
  EXPECT_EQ(Middle(), Blue) << "a model stands in front of its panel's widgets";
  model->Host()->SetParent(next->Host());
  EXPECT_EQ(Middle(), Red) << "it follows to another panel";
}

// The item is blended as a whole. Green at half opacity over blue gives (0, 128, 127); were each
// quad blended by itself, the red beneath would leave about 64 in the first channel.
TEST_F(DrawTest, SomethingFadesAsOne) {
  AddSquare(Blue)->Host()->SetLocalScale({200, 100, 1});
  DrawItem figure;
  figure.Geometry.AddQuad({-0.2f, -0.2f, 0.4f, 0.4f}, {0, 0, 1, 1}, Red);
  figure.Geometry.AddQuad({-0.1f, -0.1f, 0.2f, 0.2f}, {0, 0, 1, 1}, Green);
  figure.Order.SortingOrder = 1;
  figure.Opacity = 0.5f;
  figure.Show(nullptr);
  EXPECT_EQ(Middle(), (Color32{0, 128, 127})) << "no red shines through the green";
  // Pixel 85 is at -0.15, where the red quad sticks out beyond the green one.
  EXPECT_EQ(Pixel(85, 50), (Color32{128, 0, 127}));
  EXPECT_EQ(Pixel(150, 50), Blue);
}

TEST_F(DrawTest, ABattleTakesFewDrawCalls) {
  // Units of six kinds one behind the other, each with a bar of another texture.
  std::vector<Sprite*> images;
  for (int i = 0; i < 7; ++i) images.push_back(Keep(Sprite::Of(Keep(new Texture(1, 1)))));
  for (int i = 0; i < 60; ++i) {
    Vector2 place(-0.9f + 0.03f * static_cast<float>(i), 0);
    SpriteRenderer* unit = AddSquare(Red, place);
    // i * 7 % 6 runs through 0 to 5 and starts again, so neighbours differ in texture. The seventh
    // image is kept for the bars.
    unit->Sprite = images[i * 7 % 6];
    unit->Host()->SetLocalScale({4, 4, 1});
    SpriteRenderer* bar = AddSquare(Green, place + Vector2(0, 0.1f));
    bar->Sprite = images[6];
    bar->Host()->SetLocalScale({4, 1, 1});
  }
  // There are 60 units and 60 bars. Drawn strictly in the order of creation, the texture would
  // change with each of the 120 items; the limit is 70 calls.
  EXPECT_LE(DrawCalls(), 7 * 10);
  EXPECT_EQ(DrawList::Get().Statistics().RewrittenItems, 120);
  // Moves a single sprite; the next drawing may rewrite that one and none of the other 119.
  World::Find<SpriteRenderer>()->Host()->Move({0, 0.01f, 0});
  DrawCalls();
  EXPECT_EQ(DrawList::Get().Statistics().RewrittenItems, 1) << "only what has changed is written again";
}

// The colours lie in the renderers' own properties and not in the shared material, which is what
// lets the three go into one call.
TEST_F(DrawTest, SkeletonsOfDifferentColoursShareADrawCall) {
  constexpr Color32 colors[] = {Red, Green, Blue};
  for (int i = 0; i < 3; ++i) {
    SpriteRenderer* unit = AddSquare({255, 255, 255}, {-0.5f + 0.5f * static_cast<float>(i), 0});
    unit->SetSharedMaterial(Material::Shared("Skeleton"));
    unit->Properties.SetColor("_PrimaryColor", colors[i]);
  }
  EXPECT_EQ(Pixel(50, 50), Red);
  EXPECT_EQ(Pixel(100, 50), Green);
  EXPECT_EQ(Pixel(150, 50), Blue);
  EXPECT_EQ(DrawCalls(), 1);
  // The red square covers pixels 40 to 60, so both pixels read next lie within it and the property
  // alone makes the difference.
  World::Find<SpriteRenderer>()->Properties.SetVector("_Rect", {0.25f, 1, 0, 1});
  EXPECT_EQ(Pixel(48, 50), Black);
  EXPECT_EQ(Pixel(52, 50), Red);
}

// The outer region covers pixels 50 to 150 across and 25 to 75 up, the inner one 100 to 200
// across. What remains is 100 to 150 by 25 to 75, and the pixels are read just inside and outside
// these edges.
TEST_F(DrawTest, ClipRegionsLieInEachOther) {
  ClipRegion outer{.Center = {0, 0}, .Size = {1, 0.5f}};
  ClipRegion inner{.Center = {0.5f, 0}, .Size = {1, 1}, .Outer = &outer};
  DrawItem item;
  item.Geometry.AddQuad({-1, -0.5f, 2, 1}, {0, 0, 1, 1}, Red);
  item.Clip = &inner;
  item.Show(nullptr);
  EXPECT_EQ(Pixel(98, 50), Black);
  EXPECT_EQ(Pixel(102, 50), Red);
  EXPECT_EQ(Pixel(148, 50), Red);
  EXPECT_EQ(Pixel(152, 50), Black);
  EXPECT_EQ(Pixel(120, 78), Black);
  // Changes the region after the item was shown, so its current values have to count. The edge now
  // fades from pixel 125 to 150, with its middle at 137.5.
  outer.Softness = {0.25f, 0};
  EXPECT_NEAR(Pixel(137, 50).R, 128, 16) << "half way through the soft edge";
}

TEST_F(DrawTest, ACameraDrawsItsLayersIntoATexture) {
  Texture* target = Keep(Texture::CreateTarget(20, 20));
  Camera* camera = AddCamera();
  camera->Target = target;
  camera->CullingMask = Layers::Mask({"Characters"});
  // The two masks share no layer, so the model must show up in the texture and not on the screen.
  View->CullingMask = ~camera->CullingMask;
  SpriteRenderer* model = AddSquare({255, 0, 0, 128});
  model->Host()->SetLayer(Layers::Number("Characters"));
  EXPECT_EQ(Middle(), Black);
  Picture picture = target->ReadPixels();
  // Row 10, column 10 is inside the model, which is 4 pixels wide here. Its colour must come out
  // at full strength with its own alpha, not darkened by the empty background.
  EXPECT_EQ(picture.Pixels[10 * 20 + 10], (Color32{255, 0, 0, 128}));
  EXPECT_EQ(picture.Pixels[0].A, 0);
}

TEST_F(DrawTest, MaterialsAreSharedOrOwn) {
  SpriteRenderer* left = AddSquare({255, 255, 255}, {-0.5f, 0});
  SpriteRenderer* right = AddSquare({255, 255, 255}, {0.5f, 0});
  Ref<Material> material = new Material("Loading/Picture");
  left->SetSharedMaterial(material);
  right->SetSharedMaterial(material);
  // From here on the left square has a material of its own, so the right one must stay white.
  left->OwnMaterial()->SetFloat("_ShadowIntensity", 1);
  EXPECT_EQ(Pixel(50, 50), Black);
  EXPECT_EQ(Pixel(150, 50), (Color32{255, 255, 255}));
  material->SetFloat("_ShadowIntensity", 1);
  EXPECT_EQ(Pixel(150, 50), Black);
  // Announced before the call that reports it. With an unknown shader, and later with the material
  // destroyed, the square must still be drawn, plain white.
  ExpectError("there is no shader 'Nonsense'");
  material->SetShader("Nonsense");
  EXPECT_EQ(Pixel(150, 50), (Color32{255, 255, 255}));
  DestroyNow(material);
  EXPECT_EQ(Pixel(150, 50), (Color32{255, 255, 255}));
}

// The fourth pixel has odd values and a low alpha, to show that a PNG keeps all four channels
// exactly.
TEST_F(DrawTest, PicturesSurviveAFileAndDamageIsTold) {
  Picture picture{2, 2, {Red, Green, Blue, {10, 20, 30, 40}}};
  std::vector<uint8_t> file = WritePng(picture);
  Texture* texture = Keep(Texture::FromPng(file, "flag"));
  EXPECT_EQ(texture->ReadPixels().Pixels, picture.Pixels);
  auto* renderer = AddSquare({255, 255, 255});
  renderer->Sprite = Keep(Sprite::Of(texture));
  // Without smoothing between pixels, those next to the middle keep their pure colours.
  texture->SetFilter(TextureFilter::Point);
  EXPECT_EQ(Pixel(99, 49), Red) << "rows go from the bottom up";
  EXPECT_EQ(Pixel(99, 50), Blue);
  file.resize(file.size() / 2);
  EXPECT_THROW(Texture::FromPng(file, "half"), InputOutputError);
  EXPECT_THROW(Texture::FromPng({}, "empty"), InputOutputError);
}

// At a quarter of the size, four columns of the picture fall on each pixel of the screen. Three
// red and one blue must mix; picking single columns would lose the blue or show too much of it.
TEST_F(DrawTest, APictureDrawnSmallLosesNoFineLines) {
  Picture lines{80, 80, std::vector<Color32>(80 * 80, Green)};
  for (int i = 0; i < 80 * 80; ++i)
    if (i % 80 < 40) lines.Pixels[i] = i % 4 == 0 ? Blue : Red;
  Texture* texture = Keep(Texture::FromPng(WritePng(lines), "lines"));
  texture->MakeMipmaps();
  SpriteRenderer* small = AddSquare(Color32(255, 255, 255));
  small->Sprite = Keep(Sprite::Of(texture));
  small->Host()->SetLocalScale({0.25f, 0.25f, 1});
  // Halving twice with rounding gives this: 255 and 0 make 128, then 255 and 128 make 192 for red;
  // for blue it goes 255, 128, 64.
  EXPECT_EQ(Pixel(95, 50), Color32(192, 0, 64));
  EXPECT_EQ(Pixel(105, 50), Green);

  // Replaces the right half. The smaller sizes must follow there, and the left half must stay as
  // it was.
  texture->SetPixels(40, 0, 40, 80, std::vector<uint8_t>(40 * 80 * 4, 255).data());
  EXPECT_EQ(Pixel(95, 50), Color32(192, 0, 64));
  EXPECT_EQ(Pixel(105, 50), Color32(255, 255, 255));
}

TEST_F(DrawTest, WhatIsNotDrawnLeavesTheCardWhenOthersNeedTheRoomAndComesBack) {
  Texture* texture = Keep(Texture::FromPng(WritePng({512, 512, std::vector<Color32>(512 * 512, Green)}), ""));
  auto* renderer = AddSquare({255, 255, 255});
  renderer->Sprite = Keep(Sprite::Of(texture));
  AddSquare(Red, {0.5f, 0});
  EXPECT_EQ(Middle(), Green);
  int64_t before = Texture::BytesOnCard();
  renderer->Host()->SetActive(false);
  // Being out of use for long is not enough to lose the place on the card.
  Frames(400);
  EXPECT_EQ(Texture::BytesOnCard(), before) << "there is room";

  constexpr int side = 4096;
  int64_t large = 0;
  // A target takes 4096 * 4096 * 4 bytes, or 64 MiB, so the loop passes 150 MiB with the third, at
  // 192 MiB.
  for (; large < 150 << 20; large += side * side * 4)
    Keep(Texture::CreateTarget(side, side))->PrepareTarget();
  EXPECT_EQ(Pixel(150, 50), Red);
  // Exactly the hidden texture has gone, 1 MiB. Its pixels must still be readable, and showing the
  // square must bring it back.
  EXPECT_EQ(Texture::BytesOnCard(), before + large - 512 * 512 * 4);
  EXPECT_EQ(texture->ReadPixels().Pixels[0], Green);
  renderer->Host()->SetActive(true);
  EXPECT_EQ(Middle(), Green);
}

TEST_F(DrawTest, DeveloperButtonsStandAboveAllAndAnswerPresses) {
  AddSquare(Red)->Host()->SetLayer(Layers::Number("Loading"));
  int pressed = 0;
  DeveloperGui::Style style = DeveloperGui::ButtonStyle();
  style.Background = Blue;
  DeveloperGui::Drawing() += {Nobody, [&] {
                                // Adds 1 where the second button of the row adds 10, so the sum
                                // tells which of them answered.
                                if (DeveloperGui::ButtonAt({80, 30, 40, 40}, "", style)) ++pressed;
                                DeveloperGui::Row row;
                                DeveloperGui::Button("First", style, 20);
                                if (DeveloperGui::Button("Second", style, 20)) pressed += 10;
                              }};
  Frame();
  EXPECT_EQ(Middle(), Blue);
  EXPECT_EQ(Pixel(5, 95), Blue);
  // Press and release both come before the next frame, so a quick tap must not get lost. The
  // frames after it give the buttons time to answer.
  auto tap = [this](Vector2 down, Vector2 up) {
    Input::Press(1, down);
    Input::Release(1, up);
    Frames(3);
  };
  tap({100, 50}, {101, 50});
  EXPECT_EQ(pressed, 1);
  tap({100, 50}, {150, 50});
  EXPECT_EQ(pressed, 1) << "let go elsewhere";
  tap({90, 90}, {90, 90});
  EXPECT_EQ(pressed, 11) << "the second of the row";
}

// A rate of 100 gives about 50 particles in half a second. After Clear, a short Simulate on the
// parent must not set the child going.
TEST_F(DrawTest, ParticlesStartCleanlyWhenUsedAgain) {
  auto* system = SceneObject::Create("Sparks")->Add<ParticleSystem>();
  auto* child = SceneObject::Create("More", system->Host())->Add<ParticleSystem>();
  system->Rate = child->Rate = 100;
  system->Loop = false;
  RunSeconds(0.5f);
  EXPECT_NEAR(system->ParticleCount(), 50, 3);
  system->StartDelay = 0.1f;
  system->Clear();
  system->Simulate(0.005f);
  EXPECT_EQ(child->ParticleCount(), 0);
  EXPECT_FALSE(child->IsPlaying());
  system->Play();
  // Ends just before the parent's delay of 0.1 seconds is over. The child has no delay and was
  // started by the parent's Play, so about 9 of its particles are due.
  RunSeconds(0.09f);
  EXPECT_EQ(system->ParticleCount(), 0);
  EXPECT_GT(child->ParticleCount(), 5);
  RunSeconds(2.5f);
  EXPECT_EQ(system->ParticleCount(), 0);
  EXPECT_FALSE(system->IsPlaying());
}

}  // namespace
}  // namespace engine
