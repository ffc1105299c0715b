#include "battle/sim/SkeletonRootMotion.h"

#include "engine/scene/Template.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "testing/GameTest.h"

namespace game {
namespace {

struct SkeletonRootMotionTest : GameTest {
  engine::SceneObject* Oda = engine::Instantiate("battle/figures/oda");
  SkeletonRootMotion* Motion = Oda->Add<SkeletonRootMotion>();

  // In two seconds. Her walk was drawn for 1.2 units a second, and takes 0.92 s.
  float Walk() {
    float from = Oda->Position().x;
    Oda->Get<engine::SkeletonAnimation>()->Play(0, "Walk_01", true);
    Motion->StartLocomotion();
    RunSeconds(2);
    return Oda->Position().x - from;
  }
};

TEST_F(SkeletonRootMotionTest, AUnitWalksAtThePaceOfItsPicture) {
  EXPECT_NEAR(Walk(), 2.4f, 0.02f);
  engine::Skeleton* skeleton = Oda->Get<engine::SkeletonRenderer>()->Skeleton();
  EXPECT_NEAR(skeleton->BonePosition(skeleton->FindBone("root")).x, 0, 1e-5) << "the picture stays on it";

  Oda->SetLocalScale({1.5f, 1.5f, 1});
  Oda->Get<engine::SkeletonAnimation>()->TimeScale = 2;
  skeleton->ScaleX = -1;
  EXPECT_NEAR(Walk(), -2.4f * 2 * 1.5f, 0.1f);

  Motion->ClearLocomotion();
  float place = Oda->Position().x;
  RunSeconds(1);
  EXPECT_EQ(Oda->Position().x, place);
}

}  // namespace
}  // namespace game
