#pragma once

#include "engine/core/Callback.h"

namespace engine {

// Runs an action once, after so many seconds of real time, on the timer thread.
class Timer final : public Counted {
 public:
  // It runs even if nobody keeps what is returned.
  static Pin<Timer> Start(double seconds, Callback<> action);
  // Does nothing once the action has begun.
  void Cancel();

  // A test has moved the clocks: returns when every action that is due has run.
  static void CatchUpForTest();
  static void CancelAllForTest();

 private:
  friend class TimerThread;

  int64_t m_Due = 0;  // on the monotonic clock
  Callback<> m_Action;
};

}  // namespace engine
