#include "battle/sim/driver/BattleEvents.h"
#include "battle/view/FxVisual.h"
#include "engine/draw/Camera.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "engine/ui/Image.h"
#include "foundation/EventManager.h"
#include "testing/GameTest.h"

// Components that only templates name.
namespace game {
namespace {

using engine::SceneObject;
using engine::Vector2;

using SmallPartsTest = GameTest;

TEST_F(SmallPartsTest, ThingsFlyAboutAndStayNearTheirPlace) {
  SceneObject* straight = FromTemplate(R"({ "SimpleVelocity": { "InitialVelocity": [2, 1] } })");
  SceneObject* swarming = FromTemplate(
      R"({ "SimpleVelocity": { "InitialVelocity": [0.15, 0] }, "WanderInfluence2D": { "WanderRadius": 0.001, "WanderJitter": 0.0002 },
      "SwarmInfluence2D": { "SwarmPoint": [3, 0], "SwarmRange": 0.4 } })");
  swarming->SetLocalPosition({3, 0, 0});
  float farthest = 0, fastest = 0;
  Vector2 before(3, 0);
  for (int i = 0; i < 1200; ++i) {
    Frame();
    Vector2 place(swarming->LocalPosition());
    farthest = std::max(farthest, glm::distance(place, Vector2(3, 0)));
    fastest = std::max(fastest, glm::distance(place, before) * 60);
    before = place;
  }
  EXPECT_NEAR(straight->LocalPosition().x, 40, 0.1f);
  EXPECT_GT(farthest, 0.2f);
  EXPECT_LT(farthest, 1);
  EXPECT_LT(fastest, 0.3f);
}

TEST_F(SmallPartsTest, AnAreaGrowsUntilItGoes) {
  engine::Ref<SceneObject> area = FromTemplate(
      R"({ "CleanUpVfx": { "Delay": 3 }, "ScaleActiveArea": { "Duration": 2, "TargetHorizontalScale": 3 } })");
  RunSeconds(1);
  EXPECT_NEAR(area->LocalScale().x, 2, 0.05f);
  RunSeconds(1.5f);
  EXPECT_EQ(area->LocalScale().x, 3);
  RunSeconds(1);
  EXPECT_FALSE(area);
  area = FromTemplate(R"({ "CleanUpVfx": { "Delay": 3 } })");
  Frame();
  EventManager::QueueEvent(PlayerReviveEvent{});
  Frames(2);
  EXPECT_FALSE(area);
}

TEST_F(SmallPartsTest, ATemplateBringsAnotherOneInItsOwnColour) {
  SceneObject* object = FromTemplate(R"({ "AttachSubVfx": {
      "VfxTemplate": "BGAnimations/bee", "VfxTint": "FF000080", "SkeletonAnimScale": 2 } })");
  Frame();
  auto* bee = object->FindInTree<engine::SkeletonAnimation>();
  ASSERT_TRUE(bee);
  EXPECT_EQ(bee->TimeScale, 2);
  EXPECT_EQ(bee->Skeleton()->Tint.G, 0);
}

TEST_F(SmallPartsTest, AFigureOnAScreenStandsAndFidgets) {
  SceneObject* screen =
      FromTemplate(R"({ "UIAnimatedSkeletonWidget": { "SkeletonTemplate": "battle/figures/oda" } })");
  Frame();
  auto* oda = screen->FindInTree<engine::SkeletonAnimation>();
  ASSERT_TRUE(oda);
  EXPECT_EQ(oda->AnimationName(), "Idle_01");
  EXPECT_TRUE(RunUntil([oda] { return oda->AnimationName() == "Fidget_01"; }));
  RunSeconds(2.5f);
  EXPECT_EQ(oda->AnimationName(), "Idle_01");
}

TEST_F(SmallPartsTest, AnImageShowsWhatItsOwnCameraSees) {
  SceneObject* object =
      FromTemplate(R"({ "Image": { "Width": 256.5, "Height": 128 }, "FxVisual": { "LayerMask": ["UI"] } })");
  Frame();
  auto* image = object->Get<engine::ui::Image>();
  const engine::Texture* first = image->Texture();
  ASSERT_TRUE(first);
  EXPECT_EQ(first->Width(), 256);
  EXPECT_EQ(object->Get<engine::Camera>()->Target, first);
  object->Get<FxVisual>()->Init();
  EXPECT_EQ(image->Texture(), first);
  image->SetWidth(300);
  object->Get<FxVisual>()->Init();
  EXPECT_EQ(image->Texture()->Width(), 300);
}

}  // namespace
}  // namespace game
