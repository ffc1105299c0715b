/*
 * Keeps actions in a deque under one mutex, for threads to add and take. A taken action is moved
 * out and returned, so it runs after the lock is released and may itself add more.
 */
#include "engine/device/ActionQueue.h"

namespace engine {

void ActionQueue::Add(Callback<> action) {
  // An empty callback is dropped, because TryTake returns an empty one to say that nothing waits.
  if (!action) return;
  {
    std::lock_guard lock(m_Lock);
    m_Actions.push_back(std::move(action));
  }
  m_IsFilled.notify_one();
}

Callback<> ActionQueue::TryTake() {
  std::lock_guard lock(m_Lock);
  if (m_Actions.empty()) return {};
  Callback<> action = std::move(m_Actions.front());
  m_Actions.pop_front();
  return action;
}

Callback<> ActionQueue::Take() {
  std::unique_lock lock(m_Lock);
  m_IsFilled.wait(lock, [this] { return !m_Actions.empty(); });
  Callback<> action = std::move(m_Actions.front());
  m_Actions.pop_front();
  return action;
}

void ActionQueue::Wait(double seconds) {
  std::unique_lock lock(m_Lock);
  m_IsFilled.wait_for(lock, std::chrono::duration<double>(seconds), [this] { return !m_Actions.empty(); });
}

void ActionQueue::Clear() {
  std::deque<Callback<>> dropped;  // ends outside the lock: an action's own end may add another
  std::lock_guard lock(m_Lock);
  dropped.swap(m_Actions);
}

}  // namespace engine
