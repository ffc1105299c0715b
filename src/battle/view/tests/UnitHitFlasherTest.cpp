#include "battle/view/UnitHitFlasher.h"
#include "engine/scene/Template.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "testing/GameTest.h"

namespace game {
namespace {

struct UnitHitFlasherTest : GameTest {};

TEST_F(UnitHitFlasherTest, AShortLightShowsOverALongOne) {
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

}  // namespace
}  // namespace game
