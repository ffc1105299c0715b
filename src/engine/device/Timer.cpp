/*
 * Keeps pending timers in a map sorted by due time, which one detached thread works through. Start
 * and Cancel change the map under its lock; the thread sleeps until the earliest timer is due,
 * takes it out and runs its action with the lock released.
 */
#include "engine/device/Timer.h"

#include <condition_variable>
#include <thread>

#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/core/Routine.h"

namespace engine {

class TimerThread {
 public:
  // Never freed: the thread runs until the very end of the program.
  static TimerThread& Get() {
    static auto* thread = new TimerThread;
    return *thread;
  }

  void Add(const Pin<Timer>& timer) {
    std::lock_guard lock(m_Lock);
    m_Timers.emplace(timer->m_Due, timer);
    // The new timer may be due before the one the thread sleeps for, so the thread must reckon its
    // wait anew.
    m_HasChanged.notify_all();
  }

  void Remove(const Timer* timer) {
    // They end outside the lock.
    Pin<Timer> removed;
    Callback<> action;
    std::lock_guard lock(m_Lock);
    // Timers can share a due time, so the right one is found by its address. None is found once it
    // has begun or been cancelled.
    auto [first, last] = m_Timers.equal_range(timer->m_Due);
    auto found = std::find_if(first, last, [&](const auto& entry) { return entry.second.Get() == timer; });
    if (found == last) return;
    removed = found->second;
    action = std::exchange(removed->m_Action, {});
    m_Timers.erase(found);
  }

  // Also waits for an action already running, so it must not be called from one.
  void RemoveAll() {
    std::multimap<int64_t, Pin<Timer>> removed;
    std::unique_lock lock(m_Lock);
    removed.swap(m_Timers);
    m_HasChanged.wait(lock, [this] { return !m_IsRunningAction; });
  }

  void CatchUp() {
    std::unique_lock lock(m_Lock);
    // The thread reckoned its sleep before the clock moved and would otherwise sleep on.
    if (IsNextDue()) m_HasChanged.notify_all();
    m_HasChanged.wait(lock, [this] { return !m_IsRunningAction && !IsNextDue(); });
  }

 private:
  TimerThread() {
    std::thread([this] { Run(); }).detach();
  }

  bool IsNextDue() const { return !m_Timers.empty() && m_Timers.begin()->first <= Clock::Monotonic(); }

  void Run() {
    std::unique_lock lock(m_Lock);
    for (;;) {
      if (IsNextDue())
        RunNext(lock);
      else if (m_Timers.empty())
        m_HasChanged.wait(lock);
      else
        m_HasChanged.wait_for(lock, std::chrono::nanoseconds(m_Timers.begin()->first - Clock::Monotonic()));
    }
  }

  void RunNext(std::unique_lock<std::mutex>& lock) {
    Pin<Timer> timer = m_Timers.begin()->second;
    // Whoever keeps the timer may be what the action keeps.
    Callback<> action = std::exchange(timer->m_Action, {});
    m_Timers.erase(m_Timers.begin());
    m_IsRunningAction = true;
    lock.unlock();
    Guarded(action);
    // Action and timer end before the lock is taken again, as their ends may start or cancel
    // timers. The flag falls only afterwards, so whoever waits on it finds them gone.
    action = {};
    timer = nullptr;
    lock.lock();
    m_IsRunningAction = false;
    m_HasChanged.notify_all();
  }

  std::mutex m_Lock;
  std::condition_variable m_HasChanged;
  std::multimap<int64_t, Pin<Timer>> m_Timers;
  bool m_IsRunningAction = false;
};

Pin<Timer> Timer::Start(double seconds, Callback<> action) {
  auto timer = Make<Timer>();
  // Seconds become nanoseconds: 2.5 adds 2500000000.
  timer->m_Due = Clock::Monotonic() + static_cast<int64_t>(seconds * 1e9);
  timer->m_Action = std::move(action);
  TimerThread::Get().Add(timer);
  return timer;
}

void Timer::Cancel() {
  TimerThread::Get().Remove(this);
}

void Timer::CancelAllForTest() {
  TimerThread::Get().RemoveAll();
}

void Timer::CatchUpForTest() {
  TimerThread::Get().CatchUp();
}

}  // namespace engine
