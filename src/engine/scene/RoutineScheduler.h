#pragma once

#include <vector>

#include "engine/core/Clock.h"
#include "engine/core/Routine.h"

namespace engine {

class Component;
class RoutineScheduler;

// A started routine: the stack of those that wait for each other, and what the innermost waits for.
class RunningRoutine final : public Counted {
 public:
  Pin<Component> Owner;
  std::vector<Routine> Stack;
  Yield WaitingFor;
  std::exception_ptr FailedWait;  // surfaces in the step that comes next
  double SecondsLeft = 0;         // of game time
  double Deadline = 0;            // in real time
  int64_t YieldedIn = 0;          // the moment on its scheduler's clock
  bool YieldedAtEndOfFrame = false;
  enum class Phase { Waiting, Advancing, StoppedFromInside, Ended } Phase = Phase::Waiting;
  std::vector<Pin<RunningRoutine>> AwaitedBy;
  RoutineScheduler* Scheduler = nullptr;

  bool IsOver() const { return Phase == Phase::StoppedFromInside || Phase == Phase::Ended; }

  ~RunningRoutine() override;
};

// Advances all started routines once a frame, in the order in which they were started.
class RoutineScheduler {
 public:
  explicit RoutineScheduler(GameClock& clock) : m_Clock(clock) {}

  // Runs the first step at once.
  RoutineHandle Start(Component* owner, Routine routine);
  void Stop(const RoutineHandle& routine);
  void StopAll(const Component* owner);
  // Stops those whose scene object or component has ended or gone inactive.
  void StopOrphans();
  // Those of one component go on here.
  void TakeOver(const Component* owner, const RoutineScheduler& from);
  void Clear() { m_Routines.clear(); }

  void AdvanceFrame();
  void AdvanceEndOfFrame();

 private:
  template <class Condition>
  void EndIf(Condition condition);
  void RunPass();
  bool CanGoOn(const RunningRoutine& routine) const;
  bool IsDue(RunningRoutine& routine) const;
  void Advance(RunningRoutine& routine);
  // Runs steps until one has to wait. False when the routine has ended.
  bool RunSteps(RunningRoutine& routine);
  bool MustWait(RunningRoutine& routine, const Yield& yield);
  void End(RunningRoutine& routine);
  // False when it is over already, or ends by itself after the step that it is in.
  static bool MarkEnded(RunningRoutine& routine);
  void CleanUp(RunningRoutine& routine);

  GameClock& m_Clock;
  std::vector<Pin<RunningRoutine>> m_Routines;
  bool m_IsAtEndOfFrame = false;
};

}  // namespace engine
