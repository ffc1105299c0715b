/*
 * Checks the routines that wait, share out work over frames, catch failures or play clips, and the
 * machine that gets its first values back. A started routine runs at once up to its first wait,
 * and then goes on only as the test passes frames or seconds. Most tests have callbacks add words
 * to Log and compare the whole text, which proves the order as well as the number of calls.
 */
#include "foundation/CountDownLatch.h"
#include "foundation/FsmDefaultValueManager.h"
#include "foundation/TimeManager.h"
#include "foundation/older/AnimationUtils.h"
#include "foundation/older/StepRoutineUtils.h"
#include "testing/GameTest.h"

namespace game {
namespace {

using engine::Nobody;
using engine::Pin;
using engine::Routine;

// What happened, in order.
class RoutinesTest : public GameTest {
 protected:
  std::string Log;
  // The word is copied into the callback, but the log is reached through the fixture, so the
  // callback must not outlive the test.
  engine::Callback<> Write(std::string word) {
    return {Nobody, [this, word] { Log += word + " "; }};
  }
  // Writes before it waits, so the first word appears as soon as the routine starts.
  Routine Steps(std::string word, int count) {
    for (int i = 1; i <= count; ++i) {
      Log += word + std::to_string(i) + " ";
      co_await engine::NextFrame();
    }
  }
  std::string TakeLog() { return std::exchange(Log, ""); }
};

TEST_F(RoutinesTest, ALatchJoinsWhatEndsAtDifferentTimes) {
  auto start = [this](const Pin<CountDownLatch>& latch, float timeout) {
    auto* component = Managers->Get<TimeManager>();
    component->StartRoutine(latch->Await(timeout, Write("success"), Write("timeout")));
  };
  auto latch = engine::Make<CountDownLatch>(2, Write("zero"));
  // A negative timeout waits without limit, while 0 gives up at once unless the latch is already
  // at zero.
  start(latch, -1);
  start(latch, 0);
  EXPECT_EQ(TakeLog(), "timeout ");
  start(latch, 1);
  RunSeconds(1.1f);
  EXPECT_EQ(TakeLog(), "timeout ");
  // One call more than the count of 2: the zero callback still comes only once. The waiter without
  // a limit follows on the next frame.
  for (int i = 0; i < 3; ++i) latch->CountDown();
  Frame();
  EXPECT_EQ(TakeLog(), "zero success ");
  // Stays true from the earlier timeouts, even though the latch has reached zero since.
  EXPECT_TRUE(latch->TimedOut());
  start(latch, 0);
  EXPECT_EQ(TakeLog(), "success ");

  latch = engine::Make<CountDownLatch>(2, Write("zero"));
  start(latch, 5);
  // Releases the waiter as a success, but without the zero callback, as the count never got there.
  latch->Cancel();
  Frame();
  EXPECT_EQ(Log, "success ");
  EXPECT_THROW(engine::Make<CountDownLatch>(-1), engine::ArgumentError);
}

// The modes are taken by value because the steps run long after the call, when a temporary list
// would be gone. Through steps the test sees how far the work has come.
engine::StepsOf<GenInfo> Work(std::vector<GenInfo::Mode> modes, int* steps) {
  for (GenInfo::Mode mode : modes) {
    ++*steps;
    co_yield GenInfo{"", mode};
  }
}

TEST_F(RoutinesTest, LongWorkPausesWhereItsStepsAllow) {
  using enum GenInfo::Mode;
  auto* component = Managers->Get<TimeManager>();
  int steps = 0;
  // The clock stands still, so a share of 0 ms is spent at once, and one of 1 ms never.
  component->StartRoutine(
      StepRoutineUtils::GenerateTimer(0, Work({nonInterupptable, broken, interruptable, broken}, &steps)));
  // With the share spent, the work still runs through the first two modes and pauses only at the
  // interruptable step, the third.
  EXPECT_EQ(steps, 3);
  Frame();
  EXPECT_EQ(steps, 4);
  steps = 0;
  component->StartRoutine(
      StepRoutineUtils::GenerateTimer(1, Work({interruptable, forceInterrupt, interruptable}, &steps)));
  // Time is left, so the interruptable step is passed, but forceInterrupt pauses regardless.
  EXPECT_EQ(steps, 2);

  component->StartRoutine(StepRoutineUtils::GenerateTimer(0, {Steps("a", 2), Steps("b", 1)}));
  EXPECT_EQ(Log, "a1 ");
  // The routines run one after the other: the first frame brings a2, and the second ends a and
  // starts b at once.
  Frames(2);
  EXPECT_EQ(Log, "a1 a2 b1 ");
}

TEST_F(RoutinesTest, AGuardedRoutineReportsItsFailure) {
  auto fail = [](int frames) -> Routine {
    while (frames-- > 0) co_await engine::NextFrame();
    throw engine::InvalidOperation("no such unit");
  };
  ExpectError("no such unit");
  // The failure comes two frames in, so the guard has to cover the later steps of the routine and
  // not just its start.
  Managers->Get<TimeManager>()->StartRoutine(StepRoutineUtils::ExceptionHandler(fail(2), Write("handled")));
  Frame();
  EXPECT_EQ(Log, "");
  Frame();
  EXPECT_EQ(Log, "handled ");
}

TEST_F(RoutinesTest, WaitsHaveTheirLimits) {
  int asked = 0;
  auto wait = engine::Make<WaitUntilLimited>(engine::Callback<bool()>(Nobody, [&] { return ++asked == 4; }),
                                             10.f, 0.5f);
  EXPECT_TRUE(RunUntil([&] { return !wait->KeepWaiting(); }));
  EXPECT_TRUE(wait->Success);
  EXPECT_EQ(asked, 4);
  // This condition is never met, so only the limit of 1 s can end the wait, and Success stays
  // false.
  wait = engine::Make<WaitUntilLimited>([] { return false; }, 1.f, 0.1f);
  EXPECT_FALSE(RunUntil([&] { return !wait->KeepWaiting(); }, 55));
  EXPECT_TRUE(RunUntil([&] { return !wait->KeepWaiting(); }, 20));
  EXPECT_FALSE(wait->Success);

  struct Download : engine::AsyncOperation {
    bool IsDone() const override { return IsHere; }
    bool IsHere = false;
  };
  auto download = engine::Make<Download>();
  // The limit is in milliseconds, so the operation counts as done between 4.9 s and 5.1 s although
  // the download never finished.
  auto limited = engine::Make<TimeoutAsyncOperation>(download, 5000);
  RunSeconds(4.9f);
  EXPECT_FALSE(limited->IsDone());
  RunSeconds(0.2f);
  EXPECT_TRUE(limited->IsDone());
  EXPECT_TRUE(limited->IsTimeout());
  // IsTimeout looks at the download afresh, so a late arrival takes the timeout back.
  download->IsHere = true;
  EXPECT_FALSE(limited->IsTimeout());
}

TEST_F(RoutinesTest, ClipsPlayOnDuringAPause) {
  auto* player = engine::SceneObject::Create("Banner")->Add<engine::ClipPlayer>();
  auto* clip = new engine::Clip;
  clip->SetName("Unroll");
  player->AddClip(clip);
  engine::Clock::SetTimeScale(0);
  player->StartRoutine(AnimationUtils::StartPlayUnscaled(player, "Unroll", Write("unrolled")));
  RunSeconds(0.9f);
  EXPECT_EQ(Log, "");
  RunSeconds(0.2f);
  EXPECT_EQ(Log, "unrolled ");
  // The player must be set to ignore the time scale only while the clip runs, and has to get its
  // old setting back.
  EXPECT_FALSE(player->IgnoreTimeScale);
  engine::DestroyNow(clip);
}

TEST_F(RoutinesTest, AReusedMachineStartsWithItsFirstValues) {
  auto* machine = engine::SceneObject::Create("Ability")->Add<engine::fsm::Machine>();
  int& charges = machine->AddVariable("charges", 3)->Value;
  machine->Host()->Add<FsmDefaultValueManager>();
  // Switching the object off and on brings back the 3 only if the machine restarts on enabling;
  // otherwise the changed value stays.
  for (bool restarts : {false, true}) {
    machine->RestartOnEnable = restarts;
    charges = 0;
    machine->Host()->SetActive(false);
    machine->Host()->SetActive(true);
    EXPECT_EQ(charges, restarts ? 3 : 0);
  }
}

}  // namespace
}  // namespace game
