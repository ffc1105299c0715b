#pragma once

#include <coroutine>

#include "engine/core/Object.h"

namespace engine {

class Routine;
class RunningRoutine;

// A condition that a routine waits for. Asked once a frame, from the next frame on.
class Wait : public Counted {
 public:
  virtual bool KeepWaiting() = 0;
};

// Something under way elsewhere: a scene that loads, a request to a server.
class AsyncOperation : public Counted {
 public:
  virtual bool IsDone() const = 0;
  virtual float Progress() const { return IsDone() ? 1.f : 0.f; }
};

template <class T, class... Args>
Pin<T> Make(Args&&... args) {
  return Pin<T>(new T(std::forward<Args>(args)...));
}

// A routine that was started. It can be awaited and asked, and outlives the routine.
class RoutineHandle {
 public:
  RoutineHandle();
  explicit RoutineHandle(Pin<RunningRoutine> running);
  RoutineHandle(const RoutineHandle&);
  RoutineHandle& operator=(const RoutineHandle&);
  ~RoutineHandle();

  bool IsRunning() const;
  const Pin<RunningRoutine>& Running() const { return m_Running; }
  bool operator==(const RoutineHandle& other) const { return m_Running == other.m_Running; }

 private:
  Pin<RunningRoutine> m_Running;
};

// What one step of a routine waits for.
struct Yield {
  enum class Kind : uint8_t {
    NextFrame,
    GameSeconds,
    RealSeconds,
    EndOfFrame,
    Routine,
    Started,
    Wait,
    Operation
  };

  Yield() = default;
  // A plain value waits for the next frame, and so does a wait, an operation or a routine that is none.
  explicit Yield(bool) {}
  Yield(Kind kind, float seconds = 0) : For(kind), Seconds(seconds) {}
  Yield(const engine::Routine& routine);
  Yield(const RoutineHandle& started);
  template <class T>
  requires std::is_base_of_v<engine::Wait, T> Yield(const Pin<T>& wait)
      : For(wait ? Kind::Wait : Kind::NextFrame), Subject(wait) {}
  template <class T>
  requires std::is_base_of_v<AsyncOperation, T> Yield(const Pin<T>& operation)
      : For(operation ? Kind::Operation : Kind::NextFrame), Subject(operation) {}

  Kind For = Kind::NextFrame;
  float Seconds = 0;
  Pin<Counted> Subject;
};

inline Yield NextFrame() {
  return {};
}
// Game time; 0 takes one frame.
inline Yield Seconds(float seconds) {
  return {Yield::Kind::GameSeconds, seconds};
}
inline Yield RealSeconds(float seconds) {
  return {Yield::Kind::RealSeconds, seconds};
}
// After the late pass of this frame.
inline Yield EndOfFrame() {
  return {Yield::Kind::EndOfFrame};
}

// What advances step by step. Mostly a coroutine; a class may implement it too.
class RoutineSteps : public Counted {
 public:
  // Runs to the next wait. False when the routine has ended.
  virtual bool Advance() = 0;
  virtual const Yield& Current() const = 0;
  virtual void Restart();
  // The routine that the last step waited for has failed: the failure surfaces in the next step.
  virtual void FailWait(std::exception_ptr failure);
};

// A function that goes on over several frames:
//   Routine TipDialog::HideLater() {
//     co_await RealSeconds(Duration);
//     Hide();
//   }
//   StartRoutine(HideLater());
// Its parameters are taken by value. It can also be advanced by hand.
class Routine {
 public:
  struct promise_type;

  Routine() = default;
  explicit Routine(Pin<RoutineSteps> steps) : m_Steps(std::move(steps)) {}

  explicit operator bool() const { return static_cast<bool>(m_Steps); }
  bool Advance() const { return m_Steps->Advance(); }
  const Yield& Current() const { return m_Steps->Current(); }
  const Pin<RoutineSteps>& Steps() const { return m_Steps; }

 private:
  Pin<RoutineSteps> m_Steps;
};

struct Routine::promise_type {
  struct Awaiter {
    promise_type& Promise;
    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<>) const noexcept {}
    void await_resume() const {
      if (Promise.Failure) std::rethrow_exception(std::exchange(Promise.Failure, nullptr));
    }
  };

  Routine get_return_object();
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() noexcept {}
  void unhandled_exception() { throw; }
  Awaiter await_transform(Yield yield) {
    Current = std::move(yield);
    return {*this};
  }
  Awaiter yield_value(Yield yield) { return await_transform(std::move(yield)); }

  Yield Current;
  std::exception_ptr Failure;
};

// A routine whose steps give a value: `co_yield value`. For runners that decide by the value when to pause.
template <class T>
class StepsOf {
 public:
  struct promise_type {
    StepsOf get_return_object() {
      return StepsOf(Make<Frame>(std::coroutine_handle<promise_type>::from_promise(*this)));
    }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() noexcept {}
    void unhandled_exception() { throw; }
    std::suspend_always yield_value(T value) {
      Current = std::move(value);
      return {};
    }
    T Current{};
  };

  bool Advance() const {
    if (m_Frame->Handle.done()) return false;
    m_Frame->Handle.resume();
    return !m_Frame->Handle.done();
  }
  const T& Current() const { return m_Frame->Handle.promise().Current; }

 private:
  struct Frame : Counted {
    explicit Frame(std::coroutine_handle<promise_type> handle) : Handle(handle) {}
    ~Frame() override { Handle.destroy(); }
    std::coroutine_handle<promise_type> Handle;
  };
  explicit StepsOf(Pin<Frame> frame) : m_Frame(std::move(frame)) {}
  Pin<Frame> m_Frame;
};

}  // namespace engine
