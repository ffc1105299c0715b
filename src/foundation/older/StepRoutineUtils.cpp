/*
 * Spreads long work over frames by a time budget, and puts limits on waiting. The runners advance
 * the work in a loop and give up the frame once the share is spent, then start a new share when
 * they resume.
 */
#include "foundation/older/StepRoutineUtils.h"

#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/core/Numbers.h"

namespace game {

using engine::Clock;
using engine::Routine;

namespace {

// The milliseconds that a runner may use in each frame.
class FrameShare {
 public:
  // Ten thousand ticks make a millisecond, so 2.5 gives 25000.
  explicit FrameShare(float milliseconds) : m_Ticks(engine::TruncateToInt(milliseconds * 10000)) {}
  bool IsSpent() const { return m_Watch.ElapsedTicks() >= m_Ticks; }
  void Renew() { m_Watch.Restart(); }

 private:
  int m_Ticks;
  engine::Stopwatch m_Watch = engine::Stopwatch::StartNew();
};

}  // namespace

Routine StepRoutineUtils::GenerateTimer(float milliseconds, engine::StepsOf<GenInfo> routine) {
  FrameShare share(milliseconds);
  while (routine.Advance()) {
    GenInfo::Mode mode = routine.Current().mode;
    // A spent share ends the frame only after an interruptable step; forceInterrupt ends it
    // regardless, and the other modes run straight on.
    bool mayPause = mode == GenInfo::Mode::interruptable && share.IsSpent();
    if (!mayPause && mode != GenInfo::Mode::forceInterrupt) continue;
    co_await engine::NextFrame();
    share.Renew();
  }
}

Routine StepRoutineUtils::GenerateTimer(float milliseconds, engine::StepsOf<bool> routine) {
  FrameShare share(milliseconds);
  while (routine.Advance()) {
    if (!routine.Current() && !share.IsSpent()) continue;
    co_await engine::NextFrame();
    share.Renew();
  }
}

Routine StepRoutineUtils::GenerateTimer(float milliseconds, std::vector<Routine> routines) {
  FrameShare share(milliseconds);
  for (const Routine& routine : routines) {
    while (routine.Advance()) {
      if (!share.IsSpent()) continue;
      // Awaits what the step itself yielded; yields made while the share lasts are passed over.
      co_await routine.Current();
      share.Renew();
    }
  }
}

Routine StepRoutineUtils::ExceptionHandler(Routine routine, engine::Callback<> handler) {
  try {
    co_await routine;
    // Success leaves here, so the handler below runs only after a failure.
    co_return;
  } catch (...) {
    engine::Console::Exception(std::current_exception());
  }
  if (handler) engine::Guarded(handler);
}

WaitUntilLimited::WaitUntilLimited(engine::Callback<bool()> predicate, float maxTime, float interval)
    : m_Predicate(std::move(predicate)), m_Interval(interval), m_WaitUntilTime(Clock::RealTime() + maxTime) {}

bool WaitUntilLimited::KeepWaiting() {
  double now = Clock::RealTime();
  // The interval is checked before the time limit. With a limit of 1 s and an interval of 0.4 s, a
  // condition that stays false is asked at 0, 0.4 and 0.8 s, and the wait ends at 1.2 s with
  // Success false.
  if (now < m_LastEvalTime + m_Interval) return true;
  if (now >= m_WaitUntilTime) return false;
  m_LastEvalTime = now;
  Success = m_Predicate();
  return !Success;
}

// The end is in nanoseconds; the 64-bit factor keeps 3000 ms, which is 3000000000, from
// overflowing an int.
TimeoutAsyncOperation::TimeoutAsyncOperation(engine::Pin<engine::AsyncOperation> operation, int timeoutMS)
    : m_Operation(std::move(operation)), m_End(Clock::Monotonic() + timeoutMS * int64_t{1'000'000}) {}

// Turns false again if the operation finishes after its time.
bool TimeoutAsyncOperation::IsTimeout() const {
  return !m_Operation->IsDone() && Clock::Monotonic() >= m_End;
}

}  // namespace game
