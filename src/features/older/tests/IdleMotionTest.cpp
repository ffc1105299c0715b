/*
 * Draws a striped texture that scrolls by half its width at a time and watches one pixel of the
 * screen to see that it goes round without end.
 */
#include "features/older/IdleMotion.h"

#include "engine/draw/Texture.h"
#include "engine/ui/Image.h"
#include "engine/ui/Root.h"
#include "testing/GameTest.h"

namespace game {
namespace {

using IdleMotionTest = GameTest;

TEST_F(IdleMotionTest, ATextureThatScrollsHasNoEnd) {
  constexpr engine::Color32 red{255, 0, 0}, blue{0, 0, 255};
  const engine::Color32 pixels[] = {red, red, blue, blue};
  auto* texture = new engine::Texture(4, 1);
  texture->SetPixels(0, 0, 4, 1, &pixels[0].R);
  engine::SceneObject* stripes = FromTemplate(R"({ "name": "Stripes", "Image": {},
    "ScrollingWidgetTexture": { "ApplyTexture": ".", "TextureUvVector": [0.5, 0] } })",
                                              engine::ui::Root::Create("Screen")->Host());
  stripes->Get<engine::ui::Image>()->SetTexture(texture);
  const engine::Vector2 middle = OnScreen(stripes);
  auto right = [&] { return Pixel(static_cast<int>(middle.x) + 12, static_cast<int>(middle.y)); };
  // Half of four texels is two, so each step swaps red and blue at the watched spot. Two steps
  // make a whole width; the second pair of colors appears only if the texture repeats.
  for (engine::Color32 color : {red, blue, red, blue}) {
    Frame(1);
    EXPECT_EQ(right(), color);
  }
  DestroyNow(texture);
}

}  // namespace
}  // namespace game
