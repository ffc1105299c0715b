/*
 * Runs jobs and the dispatcher frame by frame while their routines and callbacks add words to one
 * log. Comparing that text checks what ran, in which order and by which frame.
 */
#include <thread>

#include "foundation/older/Dispatcher.h"
#include "foundation/older/Job.h"
#include "foundation/older/JobManager.h"
#include "testing/GameTest.h"

namespace game {
namespace {

using engine::Nobody;

// What happened, in order.
class JobsTest : public GameTest {
 protected:
  std::string Log;
  engine::Callback<> Write(std::string word) {
    return {Nobody, [this, word] { Log += word + " "; }};
  }
  engine::Callback<void(bool)> WriteEnd() {
    return {Nobody, [this](bool isKilled) { Log += isKilled ? "killed" : "done"; }};
  }
  // The word is taken by value because the coroutine still reads it frames after the call.
  engine::Routine Steps(std::string word, int count) {
    for (int i = 1; i <= count; ++i) {
      Log += word + std::to_string(i) + " ";
      co_await engine::NextFrame();
    }
  }
};

TEST_F(JobsTest, AJobRunsItsChildrenAndReportsItsEnd) {
  auto job = Job::Create(Steps("a", 2));
  job->CreateAndAddChildJob(Steps("b", 1));
  auto removed = job->CreateAndAddChildJob(Steps("c", 1));
  job->CreateAndAddChildJob(Steps("d", 1));
  job->RemoveChildJob(removed);
  job->OnJobComplete += WriteEnd();
  EXPECT_EQ(Log, "") << "the first step comes a frame later";
  Frame();
  job->Pause();
  Frames(5);
  EXPECT_EQ(Log, "a1 ");
  EXPECT_EQ(job->ToText(), "[Job: IsRunning=True, IsPaused=True]");
  job->UnPause();
  EXPECT_TRUE(RunUntil([&] { return !job->IsRunning(); }));
  // The children follow the parent's own steps, the last added first: d before b. The removed c
  // leaves no trace.
  EXPECT_EQ(Log, "a1 a2 d1 b1 done");
}

TEST_F(JobsTest, AKilledJobTakesNoFurtherStep) {
  // This routine has no end, so only Kill can finish the job. The lambda captures nothing, since
  // it is gone before the coroutine takes its later steps.
  auto job = Job::Create([]() -> engine::Routine {
    for (;;) co_await engine::NextFrame();
  }());
  job->OnJobComplete += WriteEnd();
  // The kill is delayed: the job still runs at 1.4 seconds and has ended by 1.6.
  job->Kill(1.5f);
  RunSeconds(1.4f);
  EXPECT_TRUE(job->IsRunning());
  RunSeconds(0.2f);
  EXPECT_EQ(Log, "killed");
  EXPECT_FALSE(job->IsRunning());
}

TEST_F(JobsTest, TheDispatcherRunsOneActionAFrame) {
  ExpectError("You need to call Initialize");
  EXPECT_THROW(Dispatcher::Instance(), engine::InvalidOperation);
  Dispatcher::Initialize();
  // The thread is joined before the frame, so both actions are waiting by then, and still only one
  // runs in each frame.
  std::thread([this] {
    Dispatcher::Instance()->ToMainThread(Write("a"));
    Dispatcher::Instance()->ToMainThread(Write("b"));
  }).join();
  Frame();
  EXPECT_EQ(Log, "a ");
  Frame();
  EXPECT_EQ(Log, "a b ");
  Dispatcher::Instance()->ToMainThreadAfterDelay(2, Write("later"));
  RunSeconds(1.9f);
  EXPECT_EQ(Log, "a b ");
  RunSeconds(0.2f);
  EXPECT_EQ(Log, "a b later ");
}

}  // namespace
}  // namespace game
