/*
 * Combines the time scales that requesters ask for, and runs interval jobs by the scaled time. The
 * requests are shared by the whole program, while the jobs belong to the component. OnLateUpdate
 * first drops requests whose requester was destroyed, then runs the jobs that are due, and last
 * applies what listeners registered or unregistered meanwhile. Pausing the game is one more
 * request, with the factor 0.
 */
#include "foundation/TimeManager.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Numbers.h"
#include "engine/core/Static.h"
#include "foundation/EventManager.h"
#include "foundation/Events.h"
#include "foundation/LoggerHelper.h"

namespace game {

namespace {

constexpr int MAX_HANDLER_INDEX = 1'000'000;

struct TimeScales {
  struct Request {
    engine::Pin<const engine::Counted> Requester;
    float Factor;

    // Only an engine::Object can be found destroyed here. The request of another kind of requester
    // lasts until it is removed or the manager is destroyed.
    bool HasEnded() const {
      auto* object = dynamic_cast<const engine::Object*>(Requester.Get());
      return object && object->IsDestroyed();
    }
  };
  std::vector<Request> Requests;
  float Product = 1;
  engine::Event<float> Changed;

  auto Find(const engine::Counted* requester) {
    return std::find_if(Requests.begin(), Requests.end(),
                        [&](const Request& request) { return request.Requester.Get() == requester; });
  }

  // Multiplies anew from 1, since a factor of 0 could not be divided out again: 0.5 and 2 give 1,
  // and 0 during a pause. The clock has the new scale before Changed is told, and an equal product
  // tells nothing.
  void Update() {
    std::erase_if(Requests, [](const Request& request) { return request.HasEnded(); });
    float before = std::exchange(Product, 1.f);
    for (const Request& request : Requests) Product *= request.Factor;
    engine::Clock::SetTimeScale(Product);
    if (Product != before) Changed(Product);
  }
};
engine::Static<TimeScales> scales;

// With a requester of its own, the pause neither replaces nor ends the request of someone else.
struct Pause {
  engine::Pin<engine::Counted> Requester = engine::Make<engine::Counted>();
};
engine::Static<Pause> pause;

int Milliseconds(double nanoseconds) {
  return engine::TruncateToInt(nanoseconds / 1e6);
}

}  // namespace

// --- Time scale ---

void TimeManager::RequestTimeScale(const engine::Counted* requester, float timeScale) {
  auto request = scales->Find(requester);
  if (request == scales->Requests.end())
    scales->Requests.push_back({requester, timeScale});
  else
    request->Factor = timeScale;
  scales->Update();
}

void TimeManager::RemoveTimeScale(const engine::Counted* requester) {
  auto request = scales->Find(requester);
  if (request == scales->Requests.end()) return;
  scales->Requests.erase(request);
  scales->Update();
}

bool TimeManager::HasTimeScaleRequest(const engine::Counted* requester) {
  return scales->Find(requester) != scales->Requests.end();
}

float TimeManager::RequestedTimeScale(const engine::Counted* requester) {
  auto request = scales->Find(requester);
  return request == scales->Requests.end() ? 1 : request->Factor;
}

// Pauses do not nest: a second call does nothing, and one ResumeGame ends the pause.
void TimeManager::PauseGame() {
  if (IsGamePaused()) return;
  RequestTimeScale(pause->Requester.Get(), 0);
  EventManager::QueueEvent(GamePausedEvent{});
}

void TimeManager::ResumeGame() {
  if (!IsGamePaused()) return;
  RemoveTimeScale(pause->Requester.Get());
  EventManager::QueueEvent(GameResumedEvent{});
}

bool TimeManager::IsGamePaused() {
  return HasTimeScaleRequest(pause->Requester.Get());
}

engine::Event<float>& TimeManager::OnTimeScaleChanged() {
  return scales->Changed;
}

void TimeManager::OnDestroy() {
  // The game reloads: nothing that halted it may halt the next run.
  scales->Requests.clear();
  engine::Clock::SetTimeScale(1);
}

// --- Interval jobs ---

int TimeManager::Register(Listener listener, int milliseconds, JobType type) {
  // During a pass the new job waits in m_Added, so that the loop over m_Jobs does not reach it
  // yet.
  int handle = NextHandle();
  (m_IsRunning ? m_Added : m_Jobs)[handle] = {milliseconds, type, engine::Clock::Monotonic(),
                                              std::move(listener)};
  return handle;
}

// After 1000000 it starts again at 1 and passes over handles still in use. 0 is never given out.
int TimeManager::NextHandle() {
  do {
    m_LastHandle = m_LastHandle >= MAX_HANDLER_INDEX ? 1 : m_LastHandle + 1;
  } while (m_Jobs.contains(m_LastHandle) || m_Added.contains(m_LastHandle));
  return m_LastHandle;
}

void TimeManager::Unregister(int handle) {
  // Erased at once, even during a pass: OnLateUpdate adds these jobs after its removals, so the
  // handle in m_Removed would come too early for them.
  m_Added.erase(handle);
  // Erasing from m_Jobs during the pass could destroy the listener that is being called and break
  // the loop.
  if (m_IsRunning)
    m_Removed.push_back(handle);
  else
    m_Jobs.erase(handle);
}

void TimeManager::Pause(int handle) {
  SetPaused(handle, true);
}

void TimeManager::Resume(int handle) {
  SetPaused(handle, false);
}

// Looks in both maps, as a listener may pause a job that was registered in the same pass.
void TimeManager::SetPaused(int handle, bool isPaused) {
  for (auto* jobs : {&m_Jobs, &m_Added}) {
    auto job = jobs->find(handle);
    if (job == jobs->end()) continue;
    job->second.IsPaused = isPaused;
    return;
  }
  LoggerHelper::Error("Try Pause a Timer but Handler index Not Exist");
}

void TimeManager::OnLateUpdate() {
  // Comes before the test of IsStopped, so that time scales stay up to date while the jobs are
  // stopped.
  scales->Update();
  if (IsStopped) return;

  m_IsRunning = true;
  int now = engine::TruncateToInt(engine::Clock::RealTime() * 1000);
  for (auto& [handle, job] : m_Jobs) Run(handle, job, now);
  m_IsRunning = false;

  for (int handle : std::exchange(m_Removed, {})) m_Jobs.erase(handle);
  for (auto& [handle, job] : std::exchange(m_Added, {})) {
    // The first interval counts from the end of the pass, not from Register.
    job.LastRun = engine::Clock::Monotonic();
    m_Jobs[handle] = std::move(job);
  }
}

void TimeManager::Run(int handle, Job& job, int now) {
  if (job.Call.IsOwnerGone()) return Unregister(handle);
  int64_t time = engine::Clock::Monotonic();
  // At a time scale of 0.5, 400 ms on the clock count as 200, so a job of 200 ms is due. At 0
  // nothing elapses, and a job with a positive interval waits.
  int elapsed = Milliseconds(static_cast<double>(time - job.LastRun) * engine::Clock::TimeScale());
  if (elapsed < job.Interval) return;
  // Set before the test for a pause, so a paused job lets its turns pass. What exceeds the
  // interval is not carried over: with frames of 16 ms, a job of 100 ms runs after 112.
  job.LastRun = time;
  if (job.IsPaused || (IsPaused && job.Type == JobType::Normal)) return;
  // An exception that left the pass would keep m_IsRunning true, and the waiting changes would not
  // be applied.
  try {
    job.Call(elapsed, now);
  } catch (...) {
    LoggerHelper::Error("Timer Target: " + job.Call.TargetText() + " Method: " + job.Call.FunctionName() +
                        " Callback with Error:" + engine::Describe(std::current_exception()));
  }
}

REGISTER(TimeManager)

}  // namespace game
