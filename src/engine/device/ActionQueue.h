#pragma once

#include <condition_variable>
#include <deque>
#include <mutex>

#include "engine/core/Callback.h"

namespace engine {

// Actions that any thread adds and others take out, in order.
class ActionQueue {
 public:
  void Add(Callback<> action);
  // None when the queue is empty.
  Callback<> TryTake();
  // Sleeps until there is one.
  Callback<> Take();
  // Sleeps until there is one, or so many seconds have passed.
  void Wait(double seconds);
  void Clear();

 private:
  std::mutex m_Lock;
  std::condition_variable m_IsFilled;
  std::deque<Callback<>> m_Actions;
};

}  // namespace engine
