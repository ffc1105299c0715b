#include "battle/view/HitReaction.h"

#include "battle/view/UnitHitFlasher.h"
#include "engine/scene/Template.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "testing/GameTest.h"

namespace game {
namespace {

struct HitReactionTest : GameTest {};

TEST_F(HitReactionTest, AShortLightShowsOverALongOne) {
  constexpr engine::Color White{1, 1, 1}, Red{1, 0, 0}, None{0, 0, 0};
  engine::SceneObject* oda = engine::Instantiate("battle/figures/oda");
  const engine::Color& flash = oda->Get<engine::SkeletonRenderer>()->Skeleton()->Flash;
  auto* flasher = oda->Add<UnitHitFlasher>();
  flasher->PushColor(Red, 0.5f);
  flasher->PushColor(White, 0.2f);
  Frame();
  EXPECT_EQ(flash, White);
  RunSeconds(0.25f);
  EXPECT_EQ(flash, Red);
  RunSeconds(0.3f);
  EXPECT_EQ(flash, None);

  flasher->PushColor(White, 0.2f);
  flasher->PushColor(Red, 0.5f);
  RunSeconds(0.25f);
  EXPECT_EQ(flash, Red) << "the shorter light before it is forgotten";
}

TEST_F(HitReactionTest, BothStandForAMomentWhenABlowHasLanded) {
  engine::SceneObject* oda = engine::Instantiate("battle/figures/oda");
  const auto& picture = *oda->Get<engine::SkeletonRenderer>();
  oda->Add<HitReaction>()->Recoil(2 / 60.f, 0.5f);
  std::vector<bool> isHeld;
  for (int frame = 0; frame < 4; ++frame) {
    Frame();
    isHeld.push_back(picture.IsHeld);
  }
  EXPECT_THAT(isHeld, testing::ElementsAre(false, true, true, false)) << "the blow itself is seen";
  EXPECT_GT(picture.Shift.x, 0.1f);
  RunSeconds(0.3f);
  EXPECT_EQ(picture.Shift.x, 0);
}

}  // namespace
}  // namespace game
