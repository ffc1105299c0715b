#pragma once

#include <deque>
#include <string>
#include <vector>

#include "engine/core/Callback.h"

namespace engine {

enum class AnswerThread { Main, Foreign };

namespace detail {
void AnswerLater(float delaySeconds, AnswerThread thread, Callback<> answer);
}

// What the next calls of one method of a fake get. Unscripted calls succeed at once:
//   FakeStoreBilling::Get().Payments.Next({.ErrorCode = 7}, 2.5f, AnswerThread::Foreign);
template <class T>
class Answers {
 public:
  explicit Answers(T unscripted = {}) : m_Unscripted(std::move(unscripted)) {}

  Answers& Next(T answer, float delaySeconds = 0, AnswerThread thread = AnswerThread::Main) {
    m_Scripted.push_back({std::move(answer), delaySeconds, thread});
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
    detail::AnswerLater(next.DelaySeconds, next.Thread, {Nobody, [=] {
                                                           if (before) before(next.Answer);
                                                           if (listener) listener(next.Answer);
                                                         }});
  }

 private:
  struct Scripted {
    T Answer{};
    float DelaySeconds = 0;
    AnswerThread Thread = AnswerThread::Main;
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
