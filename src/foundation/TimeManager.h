#pragma once

#include "engine/core/Event.h"
#include "foundation/Singleton.h"

namespace game {

// How fast the game runs, and whether it stands still: new code asks here. The time scale is the product of
// the factors that its requesters ask for. Also calls listeners at fixed intervals of game time.
class TimeManager final : public Singleton<TimeManager> {
 public:
  // Gets the elapsed game time and the real time since the start, both in milliseconds.
  using Listener = engine::Callback<void(int elapsed, int now)>;

  // NoPause jobs go on while the whole scheduler is paused.
  enum class JobType { Normal, NoPause };

  // Interval jobs, by the handle that Register answers. An interval of 0 is every frame.
  int Register(Listener listener, int milliseconds, JobType type = JobType::Normal);
  void Unregister(int handle);
  void Pause(int handle);
  void Resume(int handle);

  // One factor for each requester; 0 halts the game. It ends with RemoveTimeScale or with its requester.
  static void RequestTimeScale(const engine::Counted* requester, float timeScale);
  static void RemoveTimeScale(const engine::Counted* requester);
  static bool HasTimeScaleRequest(const engine::Counted* requester);
  // 1 without a request.
  static float RequestedTimeScale(const engine::Counted* requester);
  // The game stands still until ResumeGame. Tells GamePausedEvent and GameResumedEvent.
  static void PauseGame();
  static void ResumeGame();
  static bool IsGamePaused();
  // Told the new time scale.
  static engine::Event<float>& OnTimeScaleChanged();

  // Set by content for the whole scheduler.
  bool IsPaused = false;
  bool IsStopped = false;
  FIELDS(Singleton, IsPaused, IsStopped)

  void OnLateUpdate() override;
  engine::LatePass LateUpdatePass() const override { return engine::LatePass::IntervalJobs; }
  void OnDestroy() override;

 private:
  struct Job {
    int Interval;
    JobType Type;
    int64_t LastRun;  // on the monotonic clock
    Listener Call;
    bool IsPaused = false;
  };

  int NextHandle();
  void SetPaused(int handle, bool isPaused);
  void Run(int handle, Job& job, int now);

  std::map<int, Job> m_Jobs;
  // What listeners change while the jobs run counts after the pass.
  std::map<int, Job> m_Added;
  std::vector<int> m_Removed;
  bool m_IsRunning = false;
  int m_LastHandle = 0;
};

}  // namespace game
