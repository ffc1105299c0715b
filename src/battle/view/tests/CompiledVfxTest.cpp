#include "battle/sim/driver/BattleEvents.h"
#include "battle/view/CompiledVfxFactory.h"
#include "engine/draw/Screen.h"
#include "engine/io/Asset.h"
#include "engine/io/Json.h"
#include "engine/io/Resources.h"
#include "engine/scene/Template.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "foundation/EventManager.h"
#include "testing/GameTest.h"

namespace game {
namespace {

using engine::Ref;
using engine::SceneObject;
using engine::Vector2;

struct CompiledVfxTest : GameTest {
  // 2.1 high.
  SceneObject* Oda = engine::Instantiate("battle/figures/oda");

  void ExpectAt(const CompiledVfx* effect, Vector2 place) {
    EXPECT_NEAR(effect->Host()->Position().x, place.x, 1e-4);
    EXPECT_NEAR(effect->Host()->Position().y, place.y, 1e-4);
  }
};

TEST_F(CompiledVfxTest, EveryEffectOfTheSamplePlays) {
  engine::Screen::SetSize(160, 90);
  for (const auto& [name, place] :
       engine::Json::Parse(engine::Resources::Find<engine::TextAsset>("CompiledVfx/places")->Text())
           .Members()) {
    Ref<CompiledVfx> effect = CompiledVfxFactory::PlayOn(Oda, name);
    RunSeconds(0.5f);
    Pixel(0, 0);  // draws it
    if (effect) effect->End();
    Frame();
    EXPECT_FALSE(effect) << name;
  }
}

TEST_F(CompiledVfxTest, AnEffectGoesWithItsTimeAndAStateWhenItIsEnded) {
  Ref<CompiledVfx> hit = CompiledVfxFactory::PlayOn(Oda, "hit-heavy"),
                   fire = CompiledVfxFactory::PlayOn(Oda, "burning");
  RunSeconds(0.5f);
  EXPECT_TRUE(hit);
  RunSeconds(0.2f);
  EXPECT_FALSE(hit);
  RunSeconds(20);
  EXPECT_TRUE(fire);
  Oda->SetActive(false);
  Frame();
  EXPECT_FALSE(fire) << "whoever has it has gone";

  Oda->SetActive(true);
  fire = CompiledVfxFactory::PlayOn(Oda, "burning");
  Frame();
  EventManager::QueueEvent(PlayerReviveEvent{});
  Frames(2);
  EXPECT_FALSE(fire) << "the battle began anew";
}

TEST_F(CompiledVfxTest, TooManyAreRefused) {
  auto isShown = [&](const char* name) {
    return CompiledVfxFactory::PlayOn(Oda, name)->Host()->ChildCount() > 0;
  };
  for (int i = 0; i < 3; ++i) EXPECT_TRUE(isShown("hit-heavy"));
  EXPECT_FALSE(isShown("hit-heavy")) << "three of a kind";
  CompiledVfxFactory::SetMaxSpawnedVfxByQualityLevel(0);
  for (int i = 0; i < 7; ++i) EXPECT_TRUE(isShown(i % 2 ? "burning" : "frozen"));
  EXPECT_FALSE(isShown("burning")) << "ten in all";
  RunSeconds(1);
  EXPECT_TRUE(isShown("hit-heavy"));
}

TEST_F(CompiledVfxTest, ItSitsWhereItsKindBelongs) {
  Oda->SetPosition({3, -1.8f, 0});
  ExpectAt(CompiledVfxFactory::PlayOn(Oda, "burning"), {3, -1.8f});
  ExpectAt(CompiledVfxFactory::PlayOn(Oda, "hit-heavy"), {3, -1.8f + 1.05f});
  ExpectAt(CompiledVfxFactory::PlayOn(Oda, "stunned"), {3, -1.8f + 2.1f + 0.25f});
  ExpectAt(CompiledVfxFactory::Play("fall-dust", {5, 1}), {5, 1});
  // Drawn for somebody of 1.5.
  EXPECT_NEAR(CompiledVfxFactory::PlayOn(Oda, "burning")->Host()->WorldScale().y, 2.1f / 1.5f, 0.01f);
}

TEST_F(CompiledVfxTest, ItGoesWithABoneAndIsMirroredWithItsFigure) {
  engine::Skeleton* skeleton = Oda->Get<engine::SkeletonRenderer>()->Skeleton();
  skeleton->ScaleX = -1;
  CompiledVfx* light = CompiledVfxFactory::PlayOnBone(Oda, "lamplight", "oar");
  EXPECT_LT(light->Host()->ToWorld({1, 0, 0}).x, light->Host()->Position().x);
  Oda->Get<engine::SkeletonAnimation>()->Play(0, "Attack_01", false);
  for (int i = 0; i < 3; ++i) {
    RunSeconds(0.2f);
    ExpectAt(light, skeleton->BonePosition(skeleton->FindBone("oar")));
  }
}

}  // namespace
}  // namespace game
