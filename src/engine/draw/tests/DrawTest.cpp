#include "engine/draw/Atlas.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/testing/EngineTest.h"

namespace engine {
namespace {

constexpr Color32 Red{255, 0, 0}, Green{0, 255, 0}, Blue{0, 0, 255}, Black{0, 0, 0};

// A screen of 200 x 100 pixels that shows 2 x 1 world units.
class DrawTest : public EngineTest {
 protected:
  DrawTest() {
    Screen::SetSize(200, 100);
    View = SceneObject::Create("Camera")->Add<Camera>();
    View->OrthographicSize = 0.5f;
  }
  ~DrawTest() override { DestroyNow(Square); }

  // 20 x 20 pixels.
  SpriteRenderer* AddSquare(Color32 color, Vector2 position, SceneObject* parent = nullptr) {
    auto* object = SceneObject::Create("Square", parent);
    object->SetPosition(Vector3(position, 0));
    object->SetLocalScale({20, 20, 1});
    auto* renderer = object->Add<SpriteRenderer>();
    renderer->Sprite = Square;
    renderer->Color = color;
    return renderer;
  }

  Camera* View;
  Ref<Sprite> Square = Sprite::Of(Texture::White());
};

TEST_F(DrawTest, DrawsSpritesWhereTheCameraSeesThem) {
  AddSquare(Red, {-0.5f, 0});
  AddSquare(Green, {0.5f, 0.3f});
  EXPECT_EQ(Pixel(50, 50), Red);
  EXPECT_EQ(Pixel(150, 80), Green);
  EXPECT_EQ(Pixel(100, 50), Black);
  Vector3 pixel = View->WorldToScreen({0.5f, 0.3f, 0});
  EXPECT_NEAR(pixel.x, 150, 0.01f);
  EXPECT_NEAR(pixel.y, 80, 0.01f);
  EXPECT_TRUE(Approximately(View->ScreenToWorld(pixel), Vector3(0.5f, 0.3f, 0)));
}

}  // namespace
}  // namespace engine
