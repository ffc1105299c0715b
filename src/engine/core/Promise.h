#pragma once

#include "engine/core/Event.h"

namespace engine {

// Rejections that nobody had asked for when the last copy of their promise went.
Event<const std::exception_ptr&>& UnhandledRejections();

// A value that comes later, or never. Copies share it; the first answer counts. Main thread only.
template <class T>
class Promise {
 public:
  using Done = Callback<void(const T&)>;
  using Failed = Callback<void(const std::exception_ptr&)>;

  Promise() : m_State(new State) {}
  explicit Promise(T value) : Promise() { Resolve(std::move(value)); }

  bool IsPending() const { return !m_State->Value && !m_State->Failure; }

  void Resolve(T value) const {
    if (!IsPending()) return;
    m_State->Value = std::move(value);
    std::exchange(m_State->OnDone, {})(*m_State->Value);
  }
  void Reject(std::exception_ptr failure) const {
    if (!IsPending()) return;
    m_State->Failure = std::move(failure);
    m_State->IsHandled = static_cast<bool>(m_State->OnFailed);
    std::exchange(m_State->OnFailed, {})(m_State->Failure);
  }

  // Calls at once when the answer is there.
  void Then(Done done, Failed failed = {}) const {
    if (IsPending()) {
      m_State->OnDone += std::move(done);
      m_State->OnFailed += std::move(failed);
    } else if (m_State->Value) {
      if (done) done(*m_State->Value);
    } else if (failed) {
      m_State->IsHandled = true;
      failed(m_State->Failure);
    }
  }

 private:
  struct State : Counted {
    ~State() override {
      if (Failure && !IsHandled) UnhandledRejections()(Failure);
    }
    std::optional<T> Value;
    std::exception_ptr Failure;
    bool IsHandled = false;
    Event<const T&> OnDone;
    Event<const std::exception_ptr&> OnFailed;
  };
  Pin<State> m_State;
};

}  // namespace engine
