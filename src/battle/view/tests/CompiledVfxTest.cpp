/*
 * Plays effects on a figure and checks how long they live, how many are let in, where they sit and
 * how their descriptions are read and written. A description in JSON becomes a
 * CompiledVfxTemplate, from which the factory builds a CompiledVfx on a carrier, at a place or on
 * a bone. Effects destroy themselves, so the tests hold them in a Ref, which turns empty when its
 * object is gone, wherever they look at them after their end.
 */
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

// Each test gets a figure of its own, standing at the origin until the test moves it; the places
// expected below are reckoned from its feet and its height.
struct CompiledVfxTest : GameTest {
  // 2.1 high.
  SceneObject* Oda = engine::Instantiate("battle/figures/oda");

  // Depth is left out of the comparison.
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
    // An effect that lasts less than half a second has gone by itself and its Ref is empty. Any
    // other must go within a frame of End().
    if (effect) effect->End();
    Frame();
    EXPECT_FALSE(effect) << name;
  }
}

TEST_F(CompiledVfxTest, AnEffectGoesWithItsTimeAndAStateWhenItIsEnded) {
  Ref<CompiledVfx> hit = CompiledVfxFactory::PlayOn(Oda, "hit-heavy"),
                   fire = CompiledVfxFactory::PlayOn(Oda, "burning");
  // The hit lasts between 0.5 and 0.7 seconds, while the fire, a state, has no end of its own and
  // still burns after more than 20.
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
  // The event is only queued, so the effect is given two frames to hear of it and go.
  EventManager::QueueEvent(PlayerReviveEvent{});
  Frames(2);
  EXPECT_FALSE(fire) << "the battle began anew";
}

TEST_F(CompiledVfxTest, TooManyAreRefused) {
  // A refused effect still comes back as an object, so it can be asked for its host; it just has
  // no children, and that is how it is told from a shown one.
  auto isShown = [&](const char* name) {
    return CompiledVfxFactory::PlayOn(Oda, name)->Host()->ChildCount() > 0;
  };
  for (int i = 0; i < 3; ++i) EXPECT_TRUE(isShown("hit-heavy"));
  EXPECT_FALSE(isShown("hit-heavy")) << "three of a kind";
  CompiledVfxFactory::SetMaxSpawnedVfxByQualityLevel(0);
  // Three hits are still playing and seven more make ten. Four of these are frozen and three
  // burning, and the refused hit from before takes no place.
  for (int i = 0; i < 7; ++i) EXPECT_TRUE(isShown(i % 2 ? "burning" : "frozen"));
  EXPECT_FALSE(isShown("burning")) << "ten in all";
  // The three hits have ended by now, which frees places both among their kind and in the whole.
  RunSeconds(1);
  EXPECT_TRUE(isShown("hit-heavy"));
}

TEST_F(CompiledVfxTest, ItSitsWhereItsKindBelongs) {
  Oda->SetPosition({3, -1.8f, 0});
  ExpectAt(CompiledVfxFactory::PlayOn(Oda, "burning"), {3, -1.8f});
  // 1.05 is half the figure's height: a hit sits at its middle, a fire at its feet and the stars
  // of a stun 0.25 above its head.
  ExpectAt(CompiledVfxFactory::PlayOn(Oda, "hit-heavy"), {3, -1.8f + 1.05f});
  ExpectAt(CompiledVfxFactory::PlayOn(Oda, "stunned"), {3, -1.8f + 2.1f + 0.25f});
  ExpectAt(CompiledVfxFactory::Play("fall-dust", {5, 1}), {5, 1});
  // Drawn for somebody of 1.5.
  EXPECT_NEAR(CompiledVfxFactory::PlayOn(Oda, "burning")->Host()->WorldScale().y, 2.1f / 1.5f, 0.01f);
}

TEST_F(CompiledVfxTest, WhoAsksForItMayPlaceItOtherwise) {
  // Every choice made here differs from what the fire does by itself: it would sit at the feet, be
  // scaled by 2.1 / 1.5 = 1.4 and burn without end.
  CompiledVfx* fire = CompiledVfxFactory::Play(PlayVfxEvent{.Vfx = "burning",
                                                            .Seconds = 1,
                                                            .Carrier = Oda,
                                                            .StaysWithCarrier = false,
                                                            .ScaleMode = VfxScaleMode::UseProvidedXYScales,
                                                            .Align = VfxAlignment::AboveHealthBar,
                                                            .Offset = {1, 0},
                                                            .Scale = {3, 2}});
  // The carrier stood at 0 when the effect began; since it doesn't stay with him, x remains 1 and
  // doesn't become 6.
  Oda->SetPosition({5, 0, 0});
  ExpectAt(fire, {1, 2.1f + 0.25f});
  EXPECT_EQ(fire->Host()->WorldScale(), engine::Vector3(3, 2, 1));
  // The plain pointer would dangle once the effect has ended, so a Ref watches it from here on.
  Ref<CompiledVfx> shown = fire;
  RunSeconds(1.1f);
  EXPECT_FALSE(shown);
}

TEST_F(CompiledVfxTest, ItGoesWithABoneAndIsMirroredWithItsFigure) {
  engine::Skeleton* skeleton = Oda->Get<engine::SkeletonRenderer>()->Skeleton();
  // Mirrored before the effect is made. The point at 1 on the effect's own x axis must then lie to
  // the left of its origin.
  skeleton->ScaleX = -1;
  CompiledVfx* light = CompiledVfxFactory::PlayOnBone(Oda, "lamplight", "oar");
  EXPECT_LT(light->Host()->ToWorld({1, 0, 0}).x, light->Host()->Position().x);
  Oda->Get<engine::SkeletonAnimation>()->Play(0, "Attack_01", false);
  // Looked at in three moments of the attack, because one match could be chance while the bone
  // stands still.
  for (int i = 0; i < 3; ++i) {
    RunSeconds(0.2f);
    ExpectAt(light, skeleton->BonePosition(skeleton->FindBone("oar")));
  }
}

// --- The format ---

engine::Json Written(const std::string& text) {
  // Reads the text into a description and writes that out again, so whatever either way loses is
  // missing from the result.
  return CompiledVfxTemplate("", engine::Json::Parse(text)).ToJson();
}

TEST_F(CompiledVfxTest, ADescriptionIsWrittenAsItWasRead) {
  // The text has to list its keys in the very order in which ToJson() writes them. Odd spellings
  // such as "transormTimeScale" belong to the format: putting one right on one side alone would
  // lose its value.
  const std::string text =
      R"({"lifespan":2,"category":"StatusEffect","scalePaletteTimeToLifespan":false,"paletteTime":3,)"
      R"("alphaScale":0.5,"paletteWrap":true,"primaryTint":{"colors":[{"time":0}],"alphas":[{"time":1,"value":0.25}]},)"
      R"("secondaryTint":{"colors":[{"time":0.5,"value":{"r":1,"g":0.5,"b":0,"a":1}}],"alphas":[]},)"
      R"("tertiaryTint":{"colors":[],"alphas":[]},"bgAnimations":[)"
      R"({"type":"anim","enabled":false,"name":"bee","animateEnabled":true,"enabledScalar":4,)"
      R"("enabledCurve":{"postMode":"Loop","preMode":"Once","keys":[{"time":0.5},{"time":1,"value":1,"inTan":"PosInf","outTan":-2}]},)"
      R"("freezeYScale":true,"prefabName":"bee.object","overrideAnimParms":true,"loop":false,"animScale":2}],)"
      R"("fgAnimations":[{"type":"sprite","name":"star","delay":true,"delayTime":0.25,"animateTransform":true,)"
      R"("transformTimeScaleMode":"Value","transormTimeScale":2,"offsetX":{"postMode":"Once","preMode":"Once","keys":[]},)"
      R"("offsetY":{"postMode":"Once","preMode":"Once","keys":[]},"yScalar":3,"angle":{"postMode":"Once","preMode":"Once","keys":[]},)"
      R"("scale":{"postMode":"Once","preMode":"Once","keys":[]},"uniformScale":false,)"
      R"("scaleY":{"postMode":"Once","preMode":"Once","keys":[]},"imageName":"star.png"}],)"
      R"("maximumSpawned":1,"important":true})";
  EXPECT_EQ(Written(text).Write(), text);
  // These files may order their keys otherwise or spell out usual values, so they aren't compared
  // with their own text. Written once, they must not change when read and written again.
  for (const char* name : {"burning", "swarm", "tower-fall"}) {
    engine::Json file = engine::Json::Parse(
        engine::Resources::Find<engine::TextAsset>(std::string("CompiledVfx/") + name)->Text());
    std::string written = Written(file.Write()).Write();
    EXPECT_EQ(Written(written).Write(), written) << name;
    // An element lost in the first reading would stay lost in the second, and the texts would
    // still agree; the count reveals it.
    EXPECT_EQ(engine::Json::Parse(written)["fgAnimations"].Size(), file["fgAnimations"].Size());
  }
}

TEST_F(CompiledVfxTest, WhatADescriptionLeavesOutHasItsUsualValue) {
  CompiledVfxTemplate empty("", engine::Json::Parse("{}"));
  EXPECT_EQ(empty.Lifespan, 1);
  EXPECT_EQ(empty.MaximumSpawned, 4);
  EXPECT_FALSE(empty.ScalePaletteTimeToLifespan || empty.PaletteWrap || empty.Important);
  // Kinds that nobody knows are left out; a name that is none spoils the whole.
  CompiledVfxTemplate odd("", engine::Json::Parse(R"({"fgAnimations": [null, {"type": "Sprite"}, {},
      {"type": "sprite", "overridePalette": true, "paletteTimeScaleMode": "Value",
       "scalePaletteTimeToLifespan": true, "scale": {"x": 1.0004, "y": 1}}]})"));
  // Of the four entries, null and "Sprite" with its capital letter are dropped. The empty one
  // stays, as an entry needs no type: the bee further down has none either.
  ASSERT_EQ(odd.FGElements.size(), 2u);
  // The old flag wins although the same entry also says "Value".
  EXPECT_EQ(odd.FGElements[1]->PaletteTimeScaleMode, TimeScaleMode::VfxLifespan) << "as older files say it";
  EXPECT_FALSE(odd.ToJson()["fgAnimations"].At(1).Has("scale")) << "as good as 1";
  // An unknown type costs one element, but an unknown category throws.
  EXPECT_THROW(CompiledVfxTemplate("", engine::Json::Parse(R"({"category": "impactTell"})")),
               engine::ArgumentError);
}

TEST_F(CompiledVfxTest, ModelsBelongToAnEffectAsImagesDo) {
  // The bee stands between two images, starts after 0.2 seconds and leaves its secondary tint out;
  // each of these is checked below.
  auto description =
      std::make_shared<CompiledVfxTemplate>("bees", engine::Json::Parse(R"({"lifespan": 1, "fgAnimations": [
      {"type": "sprite", "imageName": "glow.png"},
      {"prefabName": "BGAnimations/bee.object", "delay": true, "delayTime": 0.2, "offset": {"x": 1, "y": 0},
       "freezeScale": true, "scale": {"x": 0.5, "y": 0.5}, "overridePalette": true,
       "primaryTint": {"colors": [], "alphas": [{"time": 0, "value": 0.5}]},
       "tertiaryTint": {"colors": [{"time": 0, "value": {"r": 1, "g": 0, "b": 0, "a": 1}}], "alphas": []},
       "overrideAnimParms": true, "scaleAnimScaleToLifespan": true},
      {"type": "sprite", "imageName": "glow.png"}]})"));
  CompiledVfx* effect = CompiledVfxFactory::BuildCompiledVfx(description, {}, nullptr);
  // Twice the size, so that the frozen scale of the bee has something to cancel.
  effect->Host()->SetLocalScale({2, 2, 1});
  Frames(3);
  auto bee = [effect] { return effect->Host()->FindInTree<engine::SkeletonAnimation>(); };
  EXPECT_FALSE(bee()) << "it comes later";
  RunSeconds(0.25f);
  ASSERT_TRUE(bee());
  // Kept in a Ref to see at the end that the model is destroyed along with its effect.
  Ref<SceneObject> model = bee()->Host();
  // Without the frozen scale the offset of 1 would become 2, and the scale of 0.5 would become 1.
  EXPECT_NEAR(model->Position().x, 1, 1e-4) << "the size of the effect does not count";
  EXPECT_NEAR(model->WorldScale().x, 0.5f, 1e-4);
  EXPECT_EQ(bee()->Renderer()->SortingOrder, 502) << "between both images";
  const engine::PropertyBlock& colors = bee()->Renderer()->Properties;
  EXPECT_NEAR(colors.GetColor("_PrimaryColor").A, 0.5f, 1e-4);
  // A tint that the description doesn't give leaves the colour at its default.
  EXPECT_EQ(colors.GetColor("_SecondaryColor"), engine::Color());
  EXPECT_EQ(colors.GetColor("_TertiaryColor"), engine::Color(1, 0, 0));
  // The speed is the animation's duration divided by the lifespan, which is 1 here, so both
  // numbers agree.
  EXPECT_NEAR(bee()->TimeScale, bee()->FindTrack(0)->Animation->Duration, 1e-4) << "once in its second";
  // Together with the time before, this is more than the lifespan of one second.
  RunSeconds(1);
  EXPECT_FALSE(model);
}

}  // namespace
}  // namespace game
