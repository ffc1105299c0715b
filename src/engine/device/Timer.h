#pragma once

#include "engine/core/Callback.h"

namespace engine {

// Runs an action once, after so many real seconds, on the timer thread.
class Timer final : public Counted {
 public:
  // The timer runs even if nobody keeps what is returned.
  static Pin<Timer> Start(double seconds, Callback<> action);
  // Does nothing when the action has begun.
  void Cancel();

 private:
  Callback<> m_Action;
};

}  // namespace engine
