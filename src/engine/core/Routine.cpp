/*
 * Wraps a coroutine handle as RoutineSteps, so that whoever advances a routine needs to know
 * nothing of coroutines. CoroutineSteps owns the coroutine's frame and destroys it when the last
 * pin goes.
 */
#include "engine/core/Routine.h"

namespace engine {

namespace {

class CoroutineSteps final : public RoutineSteps {
 public:
  explicit CoroutineSteps(std::coroutine_handle<Routine::promise_type> handle) : m_Handle(handle) {}
  ~CoroutineSteps() override { m_Handle.destroy(); }

  bool Advance() override {
    // Resuming a finished coroutine is undefined; one that an exception has left counts as
    // finished too.
    if (m_Handle.done()) return false;
    m_Handle.resume();
    return !m_Handle.done();
  }
  const Yield& Current() const override { return m_Handle.promise().Current; }
  // Kept until the next Advance, where await_resume throws it inside the coroutine.
  void FailWait(std::exception_ptr failure) override { m_Handle.promise().Failure = std::move(failure); }

 private:
  std::coroutine_handle<Routine::promise_type> m_Handle;
};

}  // namespace

Routine Routine::promise_type::get_return_object() {
  return Routine(Make<CoroutineSteps>(std::coroutine_handle<promise_type>::from_promise(*this)));
}

void RoutineSteps::Restart() {
  throw NotSupported("a routine can't be restarted");
}

// Steps that don't override this have the failure thrown at their caller at once.
void RoutineSteps::FailWait(std::exception_ptr failure) {
  std::rethrow_exception(failure);
}

Yield::Yield(const engine::Routine& routine)
    : For(routine ? Kind::Routine : Kind::NextFrame), Subject(routine.Steps()) {}

}  // namespace engine
