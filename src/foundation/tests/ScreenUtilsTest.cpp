/*
 * Checks sizes and positions on the screen as seen by the camera tagged ParallaxCamera. Before
 * that camera exists the helpers answer with zeros.
 */
#include "foundation/ScreenUtils.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "foundation/older/OlderUtils.h"
#include "testing/GameTest.h"

namespace game {
namespace {

using ScreenUtilsTest = GameTest;
using engine::Camera;
using engine::Vector3;

TEST_F(ScreenUtilsTest, FollowsTheBattleCamera) {
  EXPECT_EQ(OlderScreenUtils::GetScreenWidth(), 0);
  EXPECT_EQ(ScreenUtils::GetCharacterScreenPosition({3, 0, 0}), Vector3(0));

  auto* battle = engine::SceneObject::Create("Camera")->Add<Camera>();
  battle->Host()->SetTag("ParallaxCamera");
  battle->Host()->SetPosition({10, 0, 0});
  battle->SetAspect(2);
  battle->OrthographicSize = 5;
  // OrthographicSize is half the height, so the view is 10 high and, with an aspect of 2, 20 wide.
  EXPECT_FLOAT_EQ(OlderScreenUtils::GetScreenWidth(), 20);
  EXPECT_FLOAT_EQ(OlderScreenUtils::GetScreenHeight(), 10);
  EXPECT_FLOAT_EQ(ScreenUtils::GetCenterX(), 10);
  EXPECT_FLOAT_EQ(ScreenUtils::GetCharacterScreenPosition({10, 0, 0}).x, engine::Screen::Width() / 2.f);

  auto* ui = engine::SceneObject::Create("UICamera")->Add<Camera>();
  ui->SetAspect(2);
  ui->OrthographicSize = 1;
  auto* bar = engine::SceneObject::Create("LifeBar");
  // The point lies 5 of 10 units right of the centre and 5 of 5 above it. The UI camera reaches 2
  // by 1, which gives (1, 1), and the depth is dropped.
  ScreenUtils::WorldToUIPosition(bar, {15, 5, 7}, *battle, *ui);
  EXPECT_NEAR(glm::distance(bar->LocalPosition(), Vector3(1, 1, 0)), 0, 1e-5);
}

}  // namespace
}  // namespace game
