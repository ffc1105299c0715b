#include "battle/view/FigureSounds.h"

#include "engine/audio/PlaySound.h"
#include "engine/core/Text.h"
#include "engine/io/Asset.h"
#include "engine/io/Resources.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/testing/EngineTest.h"

namespace game {
namespace {

using engine::SceneObject;

class FigureSoundsTest : public engine::EngineTest {
 protected:
  FigureSoundsTest() { engine::SetSoundPlayer(engine::Bind<&FigureSoundsTest::OnSound>(this)); }
  void OnSound(const engine::SoundRequest& request) {
    Heard.push_back(request.Sound);
    Decibels = request.Decibels;
  }
  FigureSounds* Add(const char* figure) {
    return engine::Instantiate(std::string("battle/figures/") + figure)->Get<FigureSounds>();
  }
  // What was heard since the last time.
  std::vector<std::string> Play(FigureSounds* figure, const char* animation, float seconds,
                                bool loops = false) {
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
  oda->Ground = "snow";
  EXPECT_THAT(Play(oda, "Skill_01", 3), ElementsAre("oar", "toll", "step-snow", "step-snow"));
  EXPECT_THAT(Play(oda, "Death_01", 5), ElementsAre("hit-wood", "hat", "death-puff"));
  float round = oda->Get<engine::SkeletonAnimation>()->Skeleton()->Data().FindAnimation("Walk_01")->Duration;
  EXPECT_EQ(Play(oda, "Walk_01", round * 3 - 0.1f, true).size(), 6u) << "two steps each time round";
  oda->Get<engine::SkeletonAnimation>()->Play(0, "Skill_01", false);
  RunSeconds(0.1f);
  EXPECT_THAT(Play(oda, "Idle_01", 3, true), ElementsAre()) << "what was broken off is not heard";
}

TEST_F(FigureSoundsTest, SomebodySnoresOnlyAfterAQuietWhile) {
  FigureSounds* tower = Add("mossjaw");
  Play(tower, "Knockback_01", 0.5f);
  EXPECT_THAT(Play(tower, "Idle_01", 3.4f, true), ElementsAre());
  EXPECT_THAT(Play(tower, "Idle_01", 12, true), testing::Contains("snore"));
}

TEST_F(FigureSoundsTest, TheVictimIsSofterWhenTheWeaponIsHeard) {
  FigureSounds *slinger = Add("slinger"), *warden = Add("gatewarden");
  Frame();
  slinger->Hit(*warden);  // the stone arrives
  EXPECT_THAT(std::exchange(Heard, {}), ElementsAre("hit-stone", "hit-wood"));
  EXPECT_EQ(Decibels, -4);
  warden->Hit(*slinger);
  EXPECT_THAT(Heard, ElementsAre("hit-cloth"));
  EXPECT_EQ(Decibels, 0);
}

// A wrong name in the table would otherwise be noticed in the middle of a battle, or never.
TEST_F(FigureSoundsTest, TheTableNamesFiguresAnimationsAndSoundsThatExist) {
  auto lines =
      engine::Split(engine::Trim(engine::Resources::Find<engine::TextAsset>("battle/sounds")->Text()), "\n");
  for (size_t i = 1; i < lines.size(); ++i) {
    auto cells = engine::Split(engine::Trim(lines[i]), ",");
    auto* figure = engine::Resources::Find<engine::SkeletonData>("battle/figures/" + cells[0]);
    ASSERT_TRUE(figure) << lines[i];
    EXPECT_TRUE(cells[1] == "Lands" || cells[1] == "Struck" || figure->FindAnimation(cells[1])) << lines[i];
    std::string well = cells[4] == "step" ? "step-earth" : cells[4];
    EXPECT_TRUE(engine::Resources::Find<SceneObject>("AudioWells/" + well)) << lines[i];
  }
}

}  // namespace
}  // namespace game
