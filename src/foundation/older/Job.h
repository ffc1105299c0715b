#pragma once

#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Routine.h"

namespace game {

// A routine that can be paused and killed, and has others run after it:
//   auto job = Job::Create(LoadEverything());
//   job->Kill(60);  // at the latest
//   while (job->IsRunning()) co_await engine::NextFrame();
class Job final : public engine::Counted {
 public:
  // Not started yet.
  explicit Job(engine::Routine routine) : m_Routine(std::move(routine)) {}
  // Started.
  static engine::Pin<Job> Create(engine::Routine routine);

  // Raised at the end with whether the job was killed. A routine that fails does not get there: the job
  // counts as running until it is killed.
  engine::Event<bool> OnJobComplete;

  bool IsRunning() const { return m_IsRunning; }
  bool IsPaused() const { return m_IsPaused; }

  void Start();
  // Starts it when the returned routine runs, which ends with it.
  engine::Routine StartAsStepRoutine() { return RunAll(this); }

  void Pause() { m_IsPaused = true; }
  void UnPause() { m_IsPaused = false; }
  void Kill();
  // After so many seconds of real time, even if the job has been started anew by then.
  void Kill(float delayInSeconds);

  // These run when the routine has ended: one after the other, the last added one first.
  engine::Pin<Job> CreateAndAddChildJob(engine::Routine routine);
  void AddChildJob(engine::Pin<Job> job) { m_Children.push_back(std::move(job)); }
  void RemoveChildJob(const engine::Pin<Job>& job) { std::erase(m_Children, job); }

  // "[Job: IsRunning=True, IsPaused=False]"
  std::string ToText() const;

 private:
  ~Job() override = default;
  static engine::Routine RunAll(engine::Pin<Job> job);
  static engine::Routine DoWork(engine::Pin<Job> job);

  engine::Routine m_Routine;
  std::vector<engine::Pin<Job>> m_Children;
  bool m_IsRunning = false;
  bool m_IsPaused = false;
  bool m_IsKilled = false;
};

}  // namespace game
