/*
 * Drags, releases and shakes the battle camera and checks where it stands afterwards. Input goes
 * through simulated presses and moves, and frames are run so that the camera can answer them. The
 * fixture limits the camera to -4 to 4, and several tests rely on it stopping exactly there.
 */
#include "battle/view/CameraManipulator.h"

#include "battle/view/CameraShake.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Template.h"
#include "testing/GameTest.h"

namespace game {
namespace {

// On this screen 100 pixels are a unit of the world, and 33 a tap that shakes.
struct CameraManipulatorTest : GameTest {
  CameraManipulatorTest() {
    engine::Screen::SetSize(2140, 1080);
    Camera->MinX = -4;
    Camera->MaxX = 4;
    Frame();
  }
  float X() const { return Camera->Host()->Position().x; }

  CameraManipulator* Camera = engine::Instantiate("battle/ParallaxCameras")->Get<CameraManipulator>();
};

TEST_F(CameraManipulatorTest, TheRoadFollowsTheFinger) {
  Press({900, 500});
  MoveTo({925, 500});
  EXPECT_EQ(X(), 0) << "a tap is no drag";
  MoveTo({700, 500});
  // 200 pixels are 2 units; less the 33 pixels of the tap that leaves 1.67. The camera moves right
  // as the finger moves left.
  EXPECT_NEAR(X(), 1.67f, 0.01f) << "the first pixels don't count";
  // Holding still takes the speed out of the drag; released at once, the camera would glide on and
  // the next check would fail.
  RunSeconds(0.5f);
  Release();
  Frames(10);
  EXPECT_NEAR(X(), 1.67f, 0.01f) << "it was held still before";

  Drag({900, 950}, {500, 950});
  EXPECT_NEAR(X(), 1.67f, 0.01f) << "up there are buttons";
}

TEST_F(CameraManipulatorTest, WhereTheWholeRoadIsSeenTheFingerPointsAtAPlace) {
  // The 16 units of this road fit into the 21.4 that the screen shows, so there is nothing to
  // scroll.
  Camera->LookAtRoad(-8, 8);
  Press({900, 500});
  Frame();
  EXPECT_FALSE(Camera->Pointed) << "a tap is no drag";
  // The middle of the screen is at 1070, so 1370 is 300 pixels or 3 units to the right of it.
  MoveTo({1370, 500});
  Frame();
  EXPECT_NEAR(Camera->Pointed.value_or(0), 3, 0.01f);
  Release();
  Frames(10);
  EXPECT_EQ(X(), 0) << "the picture stands still";
  Camera->LookAtRoad(-20, 20);
  EXPECT_EQ(X(), -12) << "of a longer road it shows the beginning";
}

TEST_F(CameraManipulatorTest, ItGlidesOnUpToTheEdgeAtAnyFrameRate) {
  float ways[2];
  for (int i = 0; i < 2; ++i) {
    float frame = i == 0 ? 1 / 30.f : 1 / 120.f;
    Camera->Host()->SetLocalPosition({0, 0, 0});
    engine::Input::Press(0, {900, 500});
    Frame(frame);
    // The finger moves 400 pixels a second, so after 0.3 seconds it is at 780, where it is
    // released. The limit lies a little above 0.3 so that rounding in the sum doesn't drop the
    // last step.
    for (float seconds = frame; seconds < 0.301f; seconds += frame) {
      engine::Input::MoveTo(0, {900 - 400 * seconds, 500});
      Frame(frame);
    }
    float released = X();
    engine::Input::Release(0, {780, 500});
    // Half a second of gliding either way: 15 frames of 1/30 or 60 of 1/120.
    Frames(i == 0 ? 15 : 60, frame);
    ways[i] = X() - released;
  }
  EXPECT_GT(ways[0], 0.5f);
  EXPECT_NEAR(ways[0], ways[1], 0.15f);
  RunSeconds(5);
  EXPECT_EQ(X(), 4);
}

TEST_F(CameraManipulatorTest, ItSlidesWhileTheGameIsPaused) {
  engine::Clock::SetTimeScale(0);
  // 9 lies beyond the edge at 4, and the drag pulls the other way; the slide still has to end at
  // 4.
  Camera->SlideTo(9, 10);
  Drag({900, 500}, {1500, 500});
  EXPECT_TRUE(RunUntil([&] { return X() == 4; })) << "up to the edge, whoever drags";
  // Half the width is 10.7, so from 4 the camera sees up to 14.7.
  EXPECT_TRUE(Camera->ContainsPosition(14));
  EXPECT_FALSE(Camera->ContainsPosition(15));
  Drag({900, 500}, {1130, 500});
  EXPECT_LT(X(), 3);
  // The scale belongs to the clock and not to this test, so it is put back.
  engine::Clock::SetTimeScale(1);
}

TEST_F(CameraManipulatorTest, EveryScreenShowsTheSameWidthAndNothingBelowTheStage) {
  auto* camera = Camera->Get<engine::Camera>();
  for (auto [width, height] : {std::pair(1280, 590), {1600, 900}, {1024, 768}}) {
    engine::Screen::SetSize(width, height);
    // The orthographic size is half the height. At 1024 by 768 it is about 8, so the camera has to
    // stand at least 2.6 high to keep its lower edge above -5.4.
    EXPECT_NEAR(camera->OrthographicSize * 2 * camera->Aspect(), 21.4f, 1e-4) << width;
    const float lowerEdge = camera->ViewportToWorld({0, 0, 0}).y;
    EXPECT_GE(lowerEdge, -5.4001f) << width;
    EXPECT_LT(lowerEdge, -4) << "the cards lie below the road";
  }
}

TEST_F(CameraManipulatorTest, ItShakesAndStandsStraightAgain) {
  // Brings the angle between -180 and 180, so that 359 degrees reads as -1 and a roll to the other
  // side can be seen.
  auto roll = [&] { return std::remainder(Camera->Host()->LocalEuler().z, 360.f); };
  Camera->Get<CameraShake>()->Shake(0.3f, 2, 0.2f);
  auto* camera = Camera->Get<engine::Camera>();
  const float size = camera->OrthographicSize;
  // In a rolled picture one upper corner is higher than the other, and the higher one counts.
  auto top = [&] {
    return std::max(camera->ViewportToWorld({0, 1, 0}).y, camera->ViewportToWorld({1, 1, 0}).y);
  };
  const float edge = top();
  EXPECT_TRUE(RunUntil([&] { return roll() > 1.5f; }, 20));
  EXPECT_LE(top(), edge + 0.001f) << "no corner looks beyond the stage";
  EXPECT_TRUE(RunUntil([&] { return roll() < -1.5f; }, 20));
  EXPECT_LE(top(), edge + 0.001f);
  RunSeconds(0.3f);
  EXPECT_EQ(roll(), 0);
  // Compared exactly: a remainder left by each shake would add up over a battle.
  EXPECT_EQ(camera->OrthographicSize, size);
}

}  // namespace
}  // namespace game
