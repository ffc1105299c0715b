/*
 * Feeds input between frames and checks what Input shows after each one. Changes wait for the next
 * frame, and a button goes through at most one change per frame, so a quick tap isn't lost. The
 * fixture starts Input before each test.
 */
#include "engine/draw/Input.h"
#include "engine/testing/EngineTest.h"

namespace engine {
namespace {

class InputTest : public EngineTest {
 protected:
  InputTest() { Input::Start(); }
};

TEST_F(InputTest, AQuickTapIsSeenInTwoFrames) {
  Input::MoveMouse({30, 40});
  Input::SetButton(MouseButton::Left, true);
  Input::SetButton(MouseButton::Left, false);
  // Down, up and down again now wait together; the three frames below show them one by one.
  Input::SetButton(MouseButton::Left, true);
  Frame();
  ASSERT_EQ(Input::Touches().size(), 1u);
  EXPECT_EQ(Input::Touches()[0].Phase, TouchPhase::Began);
  EXPECT_EQ(Input::Touches()[0].Position, Vector2(30, 40));
  EXPECT_TRUE(Input::WentDown(MouseButton::Left));
  Frame();
  EXPECT_EQ(Input::Touches()[0].Phase, TouchPhase::Ended);
  EXPECT_TRUE(Input::WentUp(MouseButton::Left));
  Frame();
  EXPECT_EQ(Input::Touches()[0].Phase, TouchPhase::Began) << "the second tap";
}

TEST_F(InputTest, EachFingerHasItsOwnTouch) {
  Input::Press(1, {10, 10});
  Input::Press(2, {90, 10});
  Frame();
  Input::MoveTo(2, {80, 20});
  Input::Cancel(1);
  Frame();
  ASSERT_EQ(Input::Touches().size(), 2u);
  EXPECT_EQ(Input::Touches()[0].Phase, TouchPhase::Cancelled);
  EXPECT_TRUE(Input::Touches()[0].IsOver());
  EXPECT_EQ(Input::Touches()[1].Phase, TouchPhase::Moved);
  EXPECT_TRUE(Input::Touches()[1].HasMoved);
  Frame();
  // The cancelled touch showed for one frame and is gone, so finger 2 has moved from index 1 to
  // index 0.
  ASSERT_EQ(Input::Touches().size(), 1u);
  EXPECT_EQ(Input::Touches()[0].Phase, TouchPhase::Stationary);
}

TEST_F(InputTest, KeysWheelAndTextBelongToOneFrame) {
  Input::SetKey({Key::Escape}, true);
  Input::TurnWheel(1);
  Input::TurnWheel(2);
  Input::Type("Zoë");
  Frame();
  EXPECT_TRUE(Input::WentDown(Key::Escape));
  EXPECT_EQ(Input::Wheel(), 3);
  EXPECT_EQ(Input::TypedText(), "Zoë");
  Input::SetKey({.Key = Key::Escape, .IsRepeat = true}, true);
  Frame();
  EXPECT_FALSE(Input::WentDown(Key::Escape)) << "it is still held";
  // A repeat counts as a key press, but not as going down.
  EXPECT_EQ(Input::KeyPresses().size(), 1u);
  EXPECT_TRUE(Input::IsDown(Key::Escape));
  EXPECT_EQ(Input::Wheel(), 0);
  EXPECT_EQ(Input::TypedText(), "");
}

}  // namespace
}  // namespace engine
