/*
 * Puts a red skeleton box on a panel between two white images and reads the one screen pixel at
 * its middle after each change. The expected colours show that tint, panel alpha, depth order and
 * clipping work on a skeleton as on the other widgets. Each change needs a frame before the pixel
 * is read.
 */
#include "engine/skeleton/SkeletonRenderer.h"
#include "engine/skeleton/SkeletonWidget.h"
#include "engine/testing/ScreenTest.h"
#include "engine/ui/Image.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Root.h"

namespace engine {
namespace {

struct SkeletonWidgetTest : ScreenTest {};

TEST_F(SkeletonWidgetTest, StandsBetweenOtherWidgetsAndIsClippedWithThem) {
  Ref<SkeletonData> data = SkeletonData::Read("Box", R"({
    "bones": [{ "name": "root" }], "slots": [{ "name": "box", "bone": "root", "attachment": "box" }],
    "skins": { "default": { "box": { "box": { "box": [0, 0, 200, 200], "color": "FF0000" } } } } })");
  ui::Root* screen = ui::Root::Create("Screen");
  auto* panel = SceneObject::Create("Panel", screen->Host())->Add<ui::Panel>();
  auto add = [&](const char* name, int depth) {
    auto* image = SceneObject::Create(name, panel->Host())->Add<ui::Image>();
    image->SetTexture(Texture::White());
    image->SetDepth(depth);
    return image;
  };
  add("Back", 1);
  SceneObject* object = SceneObject::Create("Model", panel->Host());
  object->Add<SkeletonRenderer>()->Data = data;
  auto* model = object->Add<SkeletonWidget>();
  model->SetDepth(2);
  Vector2 middle = OnScreen(object);
  auto pixel = [&] { return Pixel(static_cast<int>(middle.x), static_cast<int>(middle.y)); };

  Frame();
  EXPECT_EQ(pixel(), (Color32{255, 0, 0, 255}));
  // The tint multiplies the red box: 0.2 × 255 = 51.
  model->SetColor({0.2f, 1, 1});
  Frame();
  EXPECT_EQ(pixel(), (Color32{51, 0, 0, 255}));
  // Both widgets are at half strength over black: the white image gives 127.5, then red is 51 ×
  // 0.5 + 127.5 × 0.5 = 89, and green and blue are 64.
  panel->SetAlpha(0.5f);
  Frame();
  EXPECT_EQ(pixel(), (Color32{89, 64, 64, 255})) << "it fades with the panel, and the one behind it too";
  panel->SetAlpha(1);
  ui::Image* front = add("Front", 3);
  Frame();
  EXPECT_EQ(pixel(), (Color32{255, 255, 255, 255}));
  // The white image in front has to go first, or the last check would pass without any clipping.
  DestroyNow(front->Host());
  panel->SetClipping(true);
  panel->SetClipRegion({500, 0}, {100, 100});
  Frame();
  EXPECT_NE(pixel(), (Color32{51, 0, 0, 255}));
  DestroyNow(data);
}

}  // namespace
}  // namespace engine
