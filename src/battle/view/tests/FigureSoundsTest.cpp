/*
 * Listens to what figures, weapons and blows play, without playing any of it. The fixture puts
 * itself in the place of the sound player and notes every request, so a test starts an animation
 * or a hit, lets time pass and compares the names it has heard. The last test goes through the
 * sound tables themselves and looks up each name in the resources.
 */
#include "battle/view/FigureSounds.h"

#include "battle/view/FigureGesture.h"
#include "battle/view/FoleyImpactData.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Text.h"
#include "engine/io/Asset.h"
#include "engine/io/Resources.h"
#include "engine/scene/Style.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "engine/testing/EngineTest.h"

namespace game {
namespace {

using engine::SceneObject;

class FigureSoundsTest : public engine::EngineTest {
 protected:
  // From here on each sound asked for ends up in OnSound().
  FigureSoundsTest() { engine::SetSoundPlayer(engine::Bind<&FigureSoundsTest::OnSound>(this)); }
  void OnSound(const engine::SoundRequest& request) {
    Heard.push_back(request.Sound);
    // Only the latest request's loudness is kept, so after a hit with two sounds it is the second
    // one's.
    Decibels = request.Decibels;
  }
  FigureSounds* Add(const char* figure) {
    return engine::Instantiate(std::string("battle/figures/") + figure)->Get<FigureSounds>();
  }
  // What was heard since the last time.
  std::vector<std::string> Play(FigureSounds* figure, const char* animation, float seconds,
                                bool loops = false) {
    // Whatever sounded before this animation is dropped, and the exchange below leaves the list
    // empty again for the next call.
    Heard.clear();
    figure->Get<engine::SkeletonAnimation>()->Play(0, animation, loops);
    RunSeconds(seconds);
    return std::exchange(Heard, {});
  }
  std::vector<std::string> Heard;
  float Decibels = 0;
};

using testing::ElementsAre;

TEST_F(FigureSoundsTest, AnimationsAreHeardAsTheyPlay) {
  FigureSounds* oda = Add("oda");
  // The table says just "step"; the ground decides which step is heard.
  oda->Ground = "snow";
  EXPECT_THAT(Play(oda, "Skill_01", 3), ElementsAre("oar", "toll", "step-snow", "step-snow"));
  EXPECT_THAT(Play(oda, "Death_01", 5), ElementsAre("hit-wood", "hat", "death-puff"));
  float round = oda->Get<engine::SkeletonAnimation>()->Skeleton()->Data().FindAnimation("Walk_01")->Duration;
  // Stops 0.1 seconds before the third round ends, so no sound of a fourth one slips in: 3 rounds
  // of 2 steps are 6.
  EXPECT_EQ(Play(oda, "Walk_01", round * 3 - 0.1f, true).size(), 6u) << "two steps each time round";
  EXPECT_THAT(Play(oda, "Victory_01", 5, true), ElementsAre("coin", "step-snow")) << "not behind the prizes";
  // Broken off after 0.1 seconds, before its sounds are due. None of them may come later, while
  // the figure stands idle.
  oda->Get<engine::SkeletonAnimation>()->Play(0, "Skill_01", false);
  RunSeconds(0.1f);
  EXPECT_THAT(Play(oda, "Idle_01", 3, true), ElementsAre()) << "what was broken off is not heard";
}

TEST_F(FigureSoundsTest, SomebodySnoresOnlyAfterAQuietWhile) {
  FigureSounds* tower = Add("mossjaw");
  // A knock interrupts the quiet, so the wait for the first snore has to begin after it.
  Play(tower, "Knockback_01", 0.5f);
  EXPECT_THAT(Play(tower, "Idle_01", 3.4f, true), ElementsAre());
  // How often it snores in this time is left open; once is enough.
  EXPECT_THAT(Play(tower, "Idle_01", 12, true), testing::Contains("snore"));
}

TEST_F(FigureSoundsTest, TheVictimIsSofterWhenTheWeaponIsHeard) {
  FigureSounds *slinger = Add("slinger"), *warden = Add("gatewarden");
  Frame();
  // The slinger's weapon has a sound of its own, which comes first; the victim's follows 4
  // decibels lower, at about 0.63 of its amplitude.
  slinger->Hit(*warden, {"hit-wood"});  // the stone arrives
  EXPECT_THAT(std::exchange(Heard, {}), ElementsAre("hit-stone", "hit-wood"));
  EXPECT_EQ(Decibels, -4);
  // The warden's weapon adds no sound, so the victim is heard at full loudness.
  warden->Hit(*slinger, {"hit-cloth"});
  EXPECT_THAT(Heard, ElementsAre("hit-cloth"));
  EXPECT_EQ(Decibels, 0);
}

TEST_F(FigureSoundsTest, WhatItDoesByTheWayIsSeenAndHeard) {
  FigureSounds* warden = Add("gatewarden");
  auto* picture = warden->Get<engine::SkeletonRenderer>();
  engine::Skeleton& skeleton = *picture->Skeleton();
  int head = skeleton.FindBone("head");
  Play(warden, "Idle_01", 0.1f, true);
  // Remembered before the gesture, to measure both the drawn and the real bone against it.
  engine::Vector2 before = skeleton.BonePosition(head);
  warden->Host()->Add<FigureGesture>()->Play("Knockback_01");
  RunSeconds(0.1f);
  EXPECT_THAT(Heard, ElementsAre("gate"));
  // The gesture is laid over the pose only for drawing. The bone the battle asks for may move by
  // no more than the idle animation moves it, hence the 0.05.
  EXPECT_GT(glm::length(skeleton.PlacesWith(picture->Gesture)[head].Origin - before), 0.1f);
  EXPECT_LT(glm::length(skeleton.BonePosition(head) - before), 0.05f) << "the battle knows nothing of it";
  RunSeconds(1);
  // Once over, the gesture has to clear itself, or its last pose would stay on the figure.
  EXPECT_FALSE(picture->Gesture.Animation);
}

TEST_F(FigureSoundsTest, ABlowSoundsByWhatStrikesAndWhatIsStruck) {
  using enum AttackTag;
  auto* foleys = SceneObject::Create("Foleys")->Add<FoleyImpactData>();
  // Asks for the same blow every time, fire on flesh, so that only the entries in the table change
  // the answer. No match gives an empty list and thus an empty name.
  auto find = [foleys](bool isCritical = false) {
    FoleyImpactData::Sounds sounds = foleys->FindFoley(Fire, MaterialTag::Flesh, isCritical);
    return sounds.empty() ? "" : sounds[0];
  };
  EXPECT_EQ(find(), "");
  // Each one is nearer to it than those before.
  foleys->Entries.push_back({Unknown, MaterialTag::Unknown, {"any"}, {}});
  EXPECT_EQ(find(), "any");
  // Unknown fits anything but counts for less than a match: the material alone beats nothing, the
  // attack alone beats the material, and both together beat either.
  foleys->Entries.push_back({Unknown, MaterialTag::Flesh, {"flesh"}, {}});
  EXPECT_EQ(find(), "flesh");
  foleys->Entries.push_back({Fire, MaterialTag::Unknown, {"fire"}, {}});
  EXPECT_EQ(find(), "fire");
  foleys->Entries.push_back({Fire, MaterialTag::Flesh, {"both"}, {"critical"}});
  EXPECT_EQ(find(), "both");
  // The same entry holds a second list for critical blows.
  EXPECT_EQ(find(true), "critical");
}

// A wrong name in the table would otherwise be noticed in the middle of a battle, or never.
TEST_F(FigureSoundsTest, TheTableNamesFiguresAnimationsAndSoundsThatExist) {
  auto lines =
      engine::Split(engine::Trim(engine::Resources::Find<engine::TextAsset>("battle/sounds")->Text()), "\n");
  // The first line holds the headings.
  for (size_t i = 1; i < lines.size(); ++i) {
    auto cells = engine::Split(engine::Trim(lines[i]), ",");
    auto* figure = engine::Resources::Find<engine::SkeletonData>("battle/figures/" + cells[0]);
    ASSERT_TRUE(figure) << lines[i];
    // "Lands" is no animation of the skeleton, so it is let through without a search.
    EXPECT_TRUE(cells[1] == "Lands" || figure->FindAnimation(cells[1])) << lines[i];
    // "step" is no sound by itself but gets the ground added when it is played; earth stands in
    // for all grounds here.
    std::string well = cells[4] == "step" ? "step-earth" : cells[4];
    EXPECT_TRUE(engine::Resources::Find<SceneObject>("AudioWells/" + well)) << lines[i];
  }
  // Sounds of blows may come from the style or from an object of their own, so either is accepted.
  auto* foleys =
      engine::Resources::Find<SceneObject>("AudioWells/Foleys/ImpactFoleys")->Get<FoleyImpactData>();
  for (const auto& entry : foleys->Entries)
    for (const auto& sounds : {entry.NormalAudioWells, entry.CriticalAudioWells})
      for (const std::string& sound : sounds)
        EXPECT_TRUE(engine::Style::Sounds()[sound] ||
                    engine::Resources::Find<SceneObject>("AudioWells/" + sound))
            << sound;
}

}  // namespace
}  // namespace game
