#include "battle/view/CompiledVfx.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "engine/testing/ScreenTest.h"
#include "gallery/Gallery.h"

namespace gallery {
namespace {

using engine::SceneObject;
using engine::World;

struct FiguresPageTest : engine::ScreenTest {
  void ClickOn(const char* name) {
    Click(World::FindObject(name));
    Frame();
  }
};

TEST_F(FiguresPageTest, ATowerDoesWhatItIsTold) {
  MakeScene();
  OpenPage("Figures");
  Frames(20);
  ClickOn("tower-mossjaw");
  SceneObject* tower = World::FindObject("mossjaw(Clone)");
  auto* animation = tower->Get<engine::SkeletonAnimation>();
  EXPECT_EQ(animation->AnimationName(), "Idle_01");
  ClickOn("Skill_01");
  EXPECT_EQ(animation->AnimationName(), "Skill_01");
  ClickOn("yawn");
  EXPECT_TRUE(World::Find<game::CompiledVfx>());
  ClickOn("Fade");
  ClickOn("Skin");
  EXPECT_TRUE(RunUntil([&] { return animation->AnimationName() == "Spawn_01"; })) << "left alone, it goes on";
  auto* model = tower->Get<engine::SkeletonRenderer>();
  EXPECT_EQ(model->Skin(), "cracked");
  EXPECT_EQ(model->Skeleton()->Tint.A, 0.25f);
}

}  // namespace
}  // namespace gallery
