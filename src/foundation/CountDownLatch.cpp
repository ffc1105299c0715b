#include "foundation/CountDownLatch.h"

#include "engine/core/Clock.h"

namespace game {

using engine::Callback;
using engine::Clock;
using engine::Routine;

CountDownLatch::CountDownLatch(int count, Callback<> onCountDownSuccess)
    : OnCountDownSuccess(std::move(onCountDownSuccess)), m_Count(count) {
  if (count < 0) throw engine::ArgumentError("count must be >= 0");
}

void CountDownLatch::CountDown() {
  if (m_Count > 0 && --m_Count == 0) OnCountDownSuccess();
}

void CountDownLatch::Cancel() {
  m_Canceled = true;
  m_Count = 0;
}

Routine CountDownLatch::Await(float timeoutSecs, Callback<> successCallback, Callback<> timeoutCallback) {
  return Wait(this, timeoutSecs, std::move(successCallback), std::move(timeoutCallback));
}

Routine CountDownLatch::Wait(engine::Pin<CountDownLatch> latch, float timeoutSecs, Callback<> success,
                             Callback<> timeout) {
  double passed = 0;
  while (latch->m_Count > 0) {
    if (timeoutSecs >= 0 && passed >= timeoutSecs) {
      latch->m_TimedOut = true;
      if (timeout) timeout();
      co_return;
    }
    co_await engine::NextFrame();
    passed += Clock::FrameTime();
  }
  if (success) success();
}

}  // namespace game
