#pragma once

#include "engine/core/Clock.h"
#include "engine/scene/Component.h"
#include "engine/scene/ComponentList.h"
#include "engine/scene/RoutineScheduler.h"

namespace engine {

// What advances together: all that lives by the frames, or all that belongs to a battle and lives by its
// steps. Only the files of this folder use it.
class Timeline {
 public:
  explicit Timeline(GameClock& clock) : Clock(clock), Routines(clock) {}

  GameClock& Clock;
  RoutineScheduler Routines;

  // --- Components that are on ---
  void SwitchedOn(Component* component);
  void SwitchedOff(Component* component);
  // One comes from another timeline, with what it has started there.
  void TakeOver(Component* component, Timeline& from);

  void Repeat(Component* owner, Callback<> method, float firstDelay, float interval);
  void CancelRepeat(Component* owner, const Callback<>& method);

  // --- Advancing ---
  // For another battle.
  void Restart();
  // From the start of new components to the root motion.
  void Advance();
  void RunLate(LatePass pass);
  // A battle that nobody watches never runs what is only seen, whose list would grow.
  void CompactLists();

  // --- Destruction ---
  // Destroy was called for these; their hooks run at the end of the frame or step.
  std::vector<Pin<Object>> Ending;
  // Their hooks have run, but a handler of theirs may still be running: the memory goes afterwards.
  std::vector<Pin<Object>> Ended;

 private:
  struct Repetition {
    Pin<Component> Owner;  // none once it has been cancelled
    Callback<> Method;
    double Left;  // until the next call
    float Interval;
    int64_t Since;  // the moment of the call that began it
  };

  void ChangeFrameHooks(Component* component, bool isAdded);
  void StartNewComponents();
  void RunFixedSteps();
  void RunRepetitions();

  ComponentList m_Starting, m_FixedStep, m_Update, m_Late[LatePassCount];
  double m_FixedTime = 0;
  std::vector<Repetition> m_Repetitions;
};

}  // namespace engine
