/*
 * Drives started routines, each a stack in which the innermost runs and the others wait for it.
 * Start, a pass over the list and the end of an awaited routine all lead to Advance, which runs
 * steps until one has to wait or the routine is over. As a step may start or stop other routines,
 * or stop its own, Phase keeps a routine from being entered or cleaned up twice. Scheduler names
 * the list that drives a routine, even while another list still holds it.
 */
#include "engine/scene/RoutineScheduler.h"

#include "engine/core/Console.h"
#include "engine/scene/Component.h"

namespace engine {

namespace {

bool IsOrphaned(const Component& owner) {
  return owner.IsDestroyed() || !owner.Host()->IsActive();
}

}  // namespace

RunningRoutine::~RunningRoutine() = default;

RoutineHandle::RoutineHandle() = default;
RoutineHandle::RoutineHandle(Pin<RunningRoutine> running) : m_Running(std::move(running)) {}
RoutineHandle::RoutineHandle(const RoutineHandle&) = default;
RoutineHandle& RoutineHandle::operator=(const RoutineHandle&) = default;
RoutineHandle::~RoutineHandle() = default;

bool RoutineHandle::IsRunning() const {
  return m_Running && !m_Running->IsOver();
}

Yield::Yield(const RoutineHandle& started) : For(Kind::Started), Subject(started.Running()) {}

RoutineHandle RoutineScheduler::Start(Component* owner, Routine routine) {
  auto running = Make<RunningRoutine>();
  running->Owner = owner;
  running->Scheduler = this;
  running->Stack.push_back(std::move(routine));
  m_Routines.push_back(running);
  // It is in the list before its first step, so a StopAll from inside that step finds it. It may
  // be over by the time the handle is returned.
  Advance(*running);
  return RoutineHandle(running);
}

void RoutineScheduler::Stop(const RoutineHandle& routine) {
  if (routine.IsRunning()) End(*routine.Running());
}

template <class Condition>
void RoutineScheduler::EndIf(Condition condition) {
  // None of them may go on because another one, for which it waited, has ended. And scope guards may start or
  // stop others.
  std::vector<Pin<RunningRoutine>> ending;
  for (const auto& routine : m_Routines)
    if (!routine->IsOver() && condition(*routine->Owner) && MarkEnded(*routine)) ending.push_back(routine);
  for (const auto& routine : ending) CleanUp(*routine);
}

void RoutineScheduler::StopAll(const Component* owner) {
  EndIf([owner](const Component& component) { return &component == owner; });
}

void RoutineScheduler::StopOrphans() {
  EndIf(&IsOrphaned);
}

void RoutineScheduler::TakeOver(const Component* owner, const RoutineScheduler& from) {
  for (const auto& routine : from.m_Routines) {
    if (routine->Scheduler != &from || routine->Owner.Get() != owner) continue;
    routine->Scheduler = this;  // the other drops it at the end of its frame
    // It may still stand here if it left earlier in the frame, as AdvanceEndOfFrame is what drops
    // those that moved away.
    if (std::find(m_Routines.begin(), m_Routines.end(), routine) == m_Routines.end())
      m_Routines.push_back(routine);
  }
}

void RoutineScheduler::AdvanceFrame() {
  RunPass();
}

void RoutineScheduler::AdvanceEndOfFrame() {
  m_IsAtEndOfFrame = true;
  RunPass();
  m_IsAtEndOfFrame = false;
  // Dropped after the pass, because RunPass goes by index and a removal would shift the routines
  // it has yet to reach.
  std::erase_if(m_Routines,
                [this](const auto& routine) { return routine->IsOver() || routine->Scheduler != this; });
}

void RoutineScheduler::RunPass() {
  // Routines started during the pass lie beyond this count; Start has already run their first
  // step. They may also make the vector move its contents, hence the pin taken by value below.
  size_t count = m_Routines.size();
  for (size_t i = 0; i < count; ++i) {
    Pin<RunningRoutine> routine = m_Routines[i];
    if (CanGoOn(*routine) && IsDue(*routine)) Advance(*routine);
  }
}

bool RoutineScheduler::CanGoOn(const RunningRoutine& routine) const {
  return routine.Phase == RunningRoutine::Phase::Waiting && routine.Scheduler == this &&
         !IsOrphaned(*routine.Owner);
}

bool RoutineScheduler::IsDue(RunningRoutine& routine) const {
  const Yield& wait = routine.WaitingFor;
  bool sinceThisFrame = routine.YieldedIn == m_Clock.Moment;
  // A routine that yields this during the frame goes on at the end of the same frame; one that
  // yields it at the end of the frame has to wait for the end of the next.
  if (wait.For == Yield::Kind::EndOfFrame)
    return m_IsAtEndOfFrame && !(sinceThisFrame && routine.YieldedAtEndOfFrame);
  if (m_IsAtEndOfFrame || sinceThisFrame) return false;
  try {
    switch (wait.For) {
      case Yield::Kind::GameSeconds:
        // Asking uses up the time, so it must happen once a frame; the test above keeps the second
        // pass away. With 0.05 s left and frames of 0.02 s, 0.03, 0.01 and -0.01 remain: it is due
        // in the third.
        return (routine.SecondsLeft -= m_Clock.FrameTime) <= 0;
      case Yield::Kind::RealSeconds:
        return Clock::RealTime() >= routine.Deadline;
      case Yield::Kind::Operation:
        return static_cast<const AsyncOperation&>(*wait.Subject).IsDone();
      case Yield::Kind::Wait:
        return !static_cast<Wait&>(*wait.Subject).KeepWaiting();
      case Yield::Kind::Started:  // the end of the other has resumed it, unless it could not go on then
        return static_cast<const RunningRoutine&>(*wait.Subject).IsOver();
      default:
        return true;
    }
  } catch (...) {
    // A wait that throws counts as over, so that the failure reaches the routine in its next step
    // instead of breaking off the pass.
    routine.FailedWait = std::current_exception();
    return true;
  }
}

void RoutineScheduler::Advance(RunningRoutine& routine) {
  // A step may drop the last handle or clear the list; this pin holds the routine until End is
  // through.
  Pin<RunningRoutine> keep = &routine;
  GameClock::Shown own(m_Clock);
  routine.Phase = RunningRoutine::Phase::Advancing;
  // Stays false when RunSteps throws, so a routine that failed ends like one that has finished.
  bool mustWait = false;
  Guarded([&] { mustWait = RunSteps(routine); }, routine.Owner.Get());
  // Also after a stop from inside. MarkEnded returns false for a routine that is over, so without
  // this reset End would skip the clean-up that was put off during the step.
  routine.Phase = RunningRoutine::Phase::Waiting;
  if (!mustWait) End(routine);
}

bool RoutineScheduler::RunSteps(RunningRoutine& routine) {
  Pin<Counted> passed;  // what it has just waited for, without having to
  while (true) {
    Routine innermost = routine.Stack.back();
    bool hasStep = false;
    std::exception_ptr failure;
    try {
      if (routine.FailedWait) innermost.Steps()->FailWait(std::exchange(routine.FailedWait, nullptr));
      hasStep = innermost.Advance();
    } catch (...) {
      failure = std::current_exception();
    }
    bool wasStopped = routine.Phase == RunningRoutine::Phase::StoppedFromInside;
    if (hasStep && !wasStopped) {
      // A paused script gives its last wait again and again, which may be over.
      const Yield& yield = innermost.Current();
      // A subject that comes twice in a row, such as a started routine that is over, is passed the
      // first time and replaced by NextFrame() the second. Otherwise this loop might never be
      // left.
      bool isRepeated = yield.Subject && yield.Subject == std::exchange(passed, yield.Subject);
      if (MustWait(routine, isRepeated ? NextFrame() : yield)) return true;
      continue;
    }
    // The innermost has finished or failed. A failure becomes the FailedWait of the one that
    // waited for it, in the next turn of the loop; from the last one it leaves through Advance.
    // After a stop the stack stays as it is for CleanUp.
    if (!wasStopped) routine.Stack.pop_back();
    if (wasStopped || routine.Stack.empty()) {
      if (failure) std::rethrow_exception(failure);
      return false;
    }
    routine.FailedWait = failure;
  }
}

bool RoutineScheduler::MustWait(RunningRoutine& routine, const Yield& yield) {
  routine.WaitingFor = yield;
  routine.YieldedIn = m_Clock.Moment;
  routine.YieldedAtEndOfFrame = m_IsAtEndOfFrame;
  switch (yield.For) {
    case Yield::Kind::Routine:
      // False lets RunSteps go on at once, so the nested routine takes its first step in the same
      // frame.
      routine.Stack.push_back(Routine(Pin<RoutineSteps>(static_cast<RoutineSteps*>(yield.Subject.Get()))));
      return false;
    case Yield::Kind::Started: {
      auto* other = static_cast<RunningRoutine*>(yield.Subject.Get());
      if (!other || other->IsOver()) return false;
      other->AwaitedBy.push_back(&routine);
      return true;
    }
    case Yield::Kind::GameSeconds:
      routine.SecondsLeft = yield.Seconds;
      return true;
    case Yield::Kind::RealSeconds:
      routine.Deadline = Clock::RealTime() + yield.Seconds;
      return true;
    default:
      return true;
  }
}

void RoutineScheduler::End(RunningRoutine& routine) {
  if (MarkEnded(routine)) CleanUp(routine);
}

bool RoutineScheduler::MarkEnded(RunningRoutine& routine) {
  if (routine.IsOver()) return false;
  bool isAdvancing = routine.Phase == RunningRoutine::Phase::Advancing;
  routine.Phase = isAdvancing ? RunningRoutine::Phase::StoppedFromInside : RunningRoutine::Phase::Ended;
  return !isAdvancing;
}

void RoutineScheduler::CleanUp(RunningRoutine& routine) {
  Pin<RunningRoutine> keep = &routine;
  while (!routine.Stack.empty()) routine.Stack.pop_back();  // scope guards run, the innermost first
  routine.WaitingFor = {};
  // Those that waited go on right now, each on its own scheduler. One whose object is inactive, or
  // that was ended together with this routine, fails CanGoOn and is passed over.
  for (const auto& other : std::exchange(routine.AwaitedBy, {}))
    if (other->Scheduler->CanGoOn(*other)) other->Scheduler->Advance(*other);
  // An ended routine has no owner, which is why EndIf and CanGoOn test the phase before they look
  // at it.
  routine.Owner = nullptr;
}

}  // namespace engine
