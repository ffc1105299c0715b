/*
 * Lets objects drift for up to 14 seconds and compares position, angle and scale with values
 * worked out by hand. What a drift adds counts from where the object stood at first.
 */
#include "foundation/Drift.h"

#include "engine/testing/EngineTest.h"

namespace game {
namespace {

struct DriftTest : engine::EngineTest {};

TEST_F(DriftTest, ItGoesRoundTurnsOrStaysAtTheEndOfItsRange) {
  struct Case {
    DriftWrapMode Mode;
    // With Wrap, 10 + 2 * 6 = 22 goes round to 2, which is -8 from the middle of the range.
    // PingPong turns back at 20 instead, to 18, which is 8.
    float Start, After4, After6, After14;  // seconds, at 2 units a second through a range of 20
  };
  for (const Case& expected :
       {Case{DriftWrapMode::Wrap, 10, 8, -8, 8}, Case{DriftWrapMode::PingPong, 10, 8, 8, -8},
        Case{DriftWrapMode::Clamp, 5, 8, 10, 10}, Case{DriftWrapMode::Clamp, 10, 0, 0, 0}}) {
    auto* object = engine::SceneObject::Create();
    object->SetLocalPosition({3, 1, 0});
    auto* drift = object->Add<DriftTransform>();
    drift->DriftSpeed = {2, 0};
    drift->DriftStart = expected.Start;
    drift->DriftWrapMode = expected.Mode;
    auto* turn = object->Add<DriftAngle>();
    turn->RotateSpeed = -2;
    turn->RotateRange = 20;
    turn->RotateStart = 10;
    float passed = 0;
    for (auto [seconds, way] :
         {std::pair(4.f, expected.After4), {6.f, expected.After6}, {14.f, expected.After14}}) {
      // The times count from the start, so only the difference is run: 4, 2 and 8 seconds.
      RunSeconds(seconds - std::exchange(passed, seconds));
      EXPECT_NEAR(object->LocalPosition().x, 3 + way, 0.05f)
          << engine::NameOf(expected.Mode) << " after " << seconds << " s";
    }
    // After 14 seconds 10 - 28 = -18 goes round to 2, so -8 degrees, read as 352.
    EXPECT_NEAR(object->LocalEuler().z, 352, 0.05f) << "backwards it goes round too";
    DestroyNow(object);
  }
}

TEST_F(DriftTest, EachWayOfAScaleHasItsOwnRange) {
  auto* object = engine::SceneObject::Create();
  object->SetLocalScale({2, 3, 1});
  auto* drift = object->Add<DriftScale>();
  drift->ScaleXSpeed = 0.25f;
  drift->ScaleYSpeed = 1;
  // A range of 0 holds this axis still despite its speed, so the check can be exact.
  drift->ScaleYRange = 0;
  RunSeconds(1);
  EXPECT_NEAR(object->LocalScale().x, 2.25f, 0.01f);
  EXPECT_EQ(object->LocalScale().y, 3);
}

}  // namespace
}  // namespace game
