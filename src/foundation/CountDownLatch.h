#pragma once

#include "engine/core/Event.h"
#include "engine/core/Routine.h"

namespace game {

// Joins several things that end at different times: each counts down once when it has ended.
//   auto latch = engine::Make<CountDownLatch>(targets.size());
//   for (…) ability->ApplyLogic(latch);
//   co_await latch->Await(10, …);
class CountDownLatch final : public engine::Counted {
 public:
  // A negative count throws ArgumentError.
  explicit CountDownLatch(int count, engine::Callback<> onCountDownSuccess = {});

  // Raised when a count-down, not Cancel, brings the count to 0.
  engine::Event<> OnCountDownSuccess;

  int Count() const { return m_Count; }
  bool TimedOut() const { return m_TimedOut; }
  bool Canceled() const { return m_Canceled; }

  void CountDown();
  // Those that wait go on as if the count had come to 0.
  void Cancel();

  // Ends when the count is 0, or after so many seconds of game time; a negative number waits for ever.
  engine::Routine Await(float timeoutSecs, engine::Callback<> successCallback = {},
                        engine::Callback<> timeoutCallback = {});

  std::string ToText() const { return "[CountDownLatch] Count = " + std::to_string(m_Count); }

 private:
  ~CountDownLatch() override = default;
  static engine::Routine Wait(engine::Pin<CountDownLatch> latch, float timeoutSecs,
                              engine::Callback<> success, engine::Callback<> timeout);

  int m_Count;
  bool m_TimedOut = false;
  bool m_Canceled = false;
};

}  // namespace game
