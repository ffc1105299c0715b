/*
 * Checks tweens, springs and clips by stepping frames of chosen length and comparing the object's
 * x with values worked out by hand. TweenTest supplies the object; ClipTest adds a player and
 * clips that take x from 0 to 100 in a second, so the expected x is the clip's moment times 100.
 * Callbacks and called methods leave counts or text behind, which show how often and in what order
 * they ran.
 */
#include "engine/scene/Template.h"
#include "engine/testing/EngineTest.h"
#include "engine/tween/ClipPlayer.h"
#include "engine/tween/SpringPosition.h"
#include "engine/tween/TweenPlacement.h"

namespace engine {

namespace {

class TweenTest : public EngineTest {
 protected:
  SceneObject* Thing = SceneObject::Create("Thing");
  float X() const { return Thing->LocalPosition().x; }
};

TEST_F(TweenTest, PlaysOnceAndTellsEveryTime) {
  int finished = 0;
  auto* tween = TweenPosition::Begin(Thing, 1, {100, 0, 0});
  tween->OnFinished += {Nobody, [&] { ++finished; }};
  Frame(0.25f);
  EXPECT_NEAR(X(), 25, 0.01f);
  // Far beyond the end: the factor is held at 1, so x is exactly 100 and the end is told once.
  Frame(2);
  EXPECT_EQ(X(), 100);
  EXPECT_EQ(finished, 1);
  EXPECT_FALSE(tween->IsEnabled());

  // Goes back from factor 1, where the first play ended, and switches the tween on again.
  tween->PlayBackward();
  Frame(0.5f);
  EXPECT_NEAR(X(), 50, 0.01f);
  Frame(1);
  EXPECT_EQ(X(), 0);
  EXPECT_EQ(finished, 2);

  EXPECT_EQ(TweenPosition::Begin(Thing, 0, {7, 0, 0}), tween);  // the same one again, and at once at its end
  EXPECT_EQ(X(), 7);
  EXPECT_FALSE(tween->IsEnabled());
}

TEST_F(TweenTest, AFinishCallbackCanStartTheTweenAgain) {
  int rounds = 0;
  auto* tween = TweenPosition::Begin(Thing, 0.5f, {10, 0, 0});
  tween->OnFinished += {Nobody, [&] {
                          if (++rounds == 3) return;
                          tween->ResetToStart();
                          tween->PlayForward();
                        }};
  // Time enough for about ten rounds of 0.5 s, so 3 shows that the tween stays off once the
  // callback does not restart it.
  RunSeconds(5);
  EXPECT_EQ(rounds, 3);
}

TEST_F(TweenTest, DelayPauseAndHolding) {
  auto* tween = TweenPosition::Begin(Thing, 1, {100, 0, 0});
  // Still in time, as Begin shows nothing before the first frame.
  tween->Delay = 0.5f;
  Frame(0.4f);
  EXPECT_EQ(X(), 0);
  // 0.4 + 0.35 is 0.25 past the delay, and that part already moves the object.
  Frame(0.35f);
  EXPECT_NEAR(X(), 25, 0.01f);
  tween->SetEnabled(false);
  Frame(1);
  EXPECT_NEAR(X(), 25, 0.01f);
  tween->SetEnabled(true);
  Clock::SetTimeScale(0);  // a pause of the game does not stop screens
  Frame(0.25f);
  EXPECT_NEAR(X(), 50, 0.01f);
  tween->IgnoreTimeScale = false;
  Frame(0.25f);
  EXPECT_NEAR(X(), 50, 0.01f);
}

TEST_F(TweenTest, LoopsAndPingPong) {
  auto* tween = TweenPosition::Begin(Thing, 1, {100, 0, 0});
  tween->Wrap = WrapMode::Loop;
  Frame(1.25f);
  EXPECT_NEAR(X(), 25, 0.01f);
  tween->ResetToStart();
  tween->Wrap = WrapMode::PingPong;
  // 1.25 turns round at 1 and is on its way back at 0.75.
  Frame(1.25f);
  EXPECT_NEAR(X(), 75, 0.01f);
  Frame(0.5f);
  EXPECT_NEAR(X(), 25, 0.01f);
  // From 0.25 down to 0 and up again to 0.25, so the direction is forward once more.
  Frame(0.5f);
  EXPECT_NEAR(X(), 25, 0.01f);
  EXPECT_TRUE(tween->IsForward());
}

class Countdown : public Tween {
 public:
  float Left = 0;
  bool IsOver = false;

 private:
  void Show(float factor, bool isFinished) override {
    Left = 10 - 10 * factor;
    IsOver = isFinished;
  }
};

TEST_F(TweenTest, OthersDeriveTheirOwn) {
  auto* countdown = Tween::Begin<Countdown>(Thing, 2);
  Frame(0.5f);
  EXPECT_NEAR(countdown->Left, 7.5f, 0.01f);
  EXPECT_FALSE(countdown->IsOver);
  Frame(3);
  EXPECT_EQ(countdown->Left, 0);
  EXPECT_TRUE(countdown->IsOver);
}

TEST_F(TweenTest, EasingsStartAndEndWhereTheyShould) {
  // Goes over the enum's values, so a new easing is checked as well.
  for (Easing easing : ValuesOf<Easing>()) {
    SCOPED_TRACE(NameOf(easing));
    EXPECT_NEAR(Ease(easing, 0), 0, 1e-5f);
    EXPECT_NEAR(Ease(easing, 1), 1, 1e-5f);
  }
  EXPECT_LT(Ease(Easing::EaseIn, 0.5f), 0.5f);
  EXPECT_GT(Ease(Easing::EaseOut, 0.5f), 0.5f);
}

TEST_F(TweenTest, ASpringGoesTheSameWayAtEveryFrameRate) {
  SceneObject* other = SceneObject::Create("Other");
  int arrived = 0;
  SpringPosition::Begin(Thing, {100, 0, 0}, 10)->OnFinished += {Nobody, [&] { ++arrived; }};
  Frame(0.1f);
  EXPECT_NEAR(X(), 100 * (1 - std::pow(0.99f, 100)), 0.01f);
  SpringPosition::Begin(other, {100, 0, 0}, 10);
  // Ten short steps must leave the same 0.99^100 of the way as the single long one above.
  for (int i = 0; i < 10; ++i) Frame(0.01f);
  EXPECT_NEAR(other->LocalPosition().x, 100 * (1 - std::pow(0.99f, 100)), 0.01f);
  EXPECT_TRUE(RunUntil([&] { return arrived == 1; }));
  EXPECT_EQ(X(), 100);
}

class ClipTest : public TweenTest {
 protected:
  ClipPlayer* Player = Thing->Add<ClipPlayer>();

  ~ClipTest() override {
    // Goes over a copy, so the player's list may change while the clips are destroyed.
    for (const auto& clip : std::vector(Player->Clips)) DestroyNow(clip);
  }

  Clip* MakeClip(const std::string& name, WrapMode wrap) {
    auto* clip = new Clip;
    clip->SetName(name);
    clip->Wrap = wrap;
    // A straight line: 0 at the start, 50 at 0.5 and 100 at 1.
    Curve line({{0, 0, 100, 100}, {1, 100, 100, 100}});
    clip->Tracks = {{"", "Position.x", line}, {"", "TweenPosition.Duration", line}};
    Player->AddClip(clip);
    return clip;
  }
};

TEST_F(ClipTest, PlaysByNameAndEnds) {
  auto* tween = Thing->Add<TweenPosition>();
  // Off, so that only the clip moves the object.
  tween->SetEnabled(false);
  MakeClip("Show", WrapMode::Once);
  EXPECT_FALSE(Player->Play("Hide"));
  EXPECT_TRUE(Player->Play("Show"));
  Frame(0.5f);
  EXPECT_NEAR(X(), 50, 0.1f);
  EXPECT_NEAR(tween->Duration, 50, 0.1f);
  EXPECT_NEAR(Player->Find("Show")->Fraction(), 0.5f, 0.01f);
  // The time passes the clip's length of 1, and its last moment is shown all the same.
  Frame(1);
  EXPECT_NEAR(X(), 100, 0.01f);
  EXPECT_FALSE(Player->IsPlaying());
}

TEST_F(ClipTest, HoldsLoopsAndStandsStillInAPause) {
  MakeClip("Hold", WrapMode::ClampForever);
  MakeClip("Loop", WrapMode::Loop);
  Player->Play("Hold");
  Frame(3);
  EXPECT_TRUE(Player->IsPlaying("Hold"));
  Player->Play("Loop");
  EXPECT_FALSE(Player->IsPlaying("Hold"));
  Frame(1.25f);
  EXPECT_NEAR(X(), 25, 0.1f);
  Clock::SetTimeScale(0);
  Frame(0.5f);
  EXPECT_NEAR(X(), 25, 0.1f);
  Player->IgnoreTimeScale = true;
  Frame(0.5f);
  EXPECT_NEAR(X(), 75, 0.1f);
}

class Caller : public Component {
 public:
  std::string Said;
  void Say(std::string text) { Said += text; }
  METHODS(Component, Say)
};
REGISTER(Caller)

TEST_F(ClipTest, CallsMethodsAtMarkedMoments) {
  auto* caller = Thing->Add<Caller>();
  // The marks are listed out of order but are called by their time.
  MakeClip("Talk", WrapMode::Loop)->Marks = {{0.5f, "Say", "a"}, {0, "Say", "b"}};
  Player->Play("Talk");
  Frame(0.25f);
  EXPECT_EQ(caller->Said, "b");
  // From 0.25 to 1.75 come the moments 0.5, 1 and 1.5, which add "a", "b" and "a".
  Frame(1.5f);
  EXPECT_EQ(caller->Said, "baba");
}

}  // namespace

}  // namespace engine
