#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/device/MainThreadQueue.h"

namespace engine {

// What the next calls of one method of a fake get. Unscripted calls succeed at once:
//   FakeStoreBilling::Get().Payments.Next({.ErrorCode = 7}, 2.5f);
template <class T>
class Answers {
 public:
  explicit Answers(T unscripted = {}) : m_Unscripted(std::move(unscripted)) {}

  Answers& Next(T answer, float delaySeconds = 0) {
    m_Scripted.push_back({std::move(answer), delaySeconds});
    return *this;
  }
  // The next call never gets an answer.
  Answers& NextSilence() {
    m_Scripted.push_back({.IsSilent = true});
    return *this;
  }

  // For the fakes: answers a call at once, or through its listener in a later frame, after the fake has done
  // what the answer means to itself.
  T Take() { return TakeNext().Answer; }
  using Listener = Callback<void(const T&)>;
  void Deliver(Listener listener, Listener before = {}) {
    Scripted next = TakeNext();
    if (next.IsSilent) return;
    MainThreadQueue::AddLater(next.DelaySeconds, {Nobody, [=] {
                                                    if (before) before(next.Answer);
                                                    if (listener) listener(next.Answer);
                                                  }});
  }

 private:
  struct Scripted {
    T Answer{};
    float DelaySeconds = 0;
    bool IsSilent = false;
  };

  Scripted TakeNext() {
    if (m_Scripted.empty()) return {m_Unscripted};
    Scripted next = std::move(m_Scripted.front());
    m_Scripted.pop_front();
    return next;
  }

  T m_Unscripted;
  std::deque<Scripted> m_Scripted;
};

// Base of the stand-ins for services of a phone, which run on every other machine. Each remembers its calls
// as "Pay(gold_1, order7)".
class FakeService {
 public:
  std::vector<std::string> Calls;

 protected:
  void Record(const std::string& method, const std::vector<std::string>& arguments = {});
};

}  // namespace engine
