/*
 * Moves a group of components through one frame or battle step: starts, fixed steps, updates,
 * repetitions, routines, then two of the late passes. SwitchedOn gives a component a new turn
 * number, the key under which the lists hold it, and one with hooks waits in m_Starting until the
 * next Advance. Advance reads Clock but does not move it, so the clock must be set before.
 */
#include "engine/scene/Timeline.h"

namespace engine {

// --- Components that are on ---

void Timeline::SwitchedOn(Component* component) {
  // One counter serves all timelines, and a component switched on again gets a higher number.
  static int64_t lastTurn = 0;
  component->m_Turn = ++lastTurn;
  if (component->m_IsStarted)
    ChangeFrameHooks(component, true);
  else if (component->m_Hooks)
    m_Starting.Add(component, component->m_Turn);
}

void Timeline::SwitchedOff(Component* component) {
  if (component->m_IsStarted)
    ChangeFrameHooks(component, false);
  else
    m_Starting.Remove(component->m_Turn);
  // Only marked here: a repeated method can lead to this call while RunRepetitions still counts
  // through the vector.
  for (Repetition& repetition : m_Repetitions)
    if (repetition.Owner.Get() == component) repetition.Owner = nullptr;
}

void Timeline::ChangeFrameHooks(Component* component, bool isAdded) {
  auto change = [&](Component::FrameHook hook, ComponentList& list) {
    if (!(component->m_Hooks & hook)) return;
    if (isAdded)
      list.Add(component, component->m_Turn);
    else
      list.Remove(component->m_Turn);
  };
  change(Component::FixedStepHook, m_FixedStep);
  change(Component::UpdateHook, m_Update);
  change(Component::LateUpdateHook, m_Late[static_cast<int>(component->LateUpdatePass())]);
}

void Timeline::TakeOver(Component* component, Timeline& from) {
  Routines.TakeOver(component, from.Routines);
  if (!component->IsOn()) return;
  // Copied before SwitchedOff clears the owners there. That call in turn needs the old turn
  // number, which SwitchedOn replaces.
  for (const Repetition& repetition : from.m_Repetitions)
    if (repetition.Owner.Get() == component) m_Repetitions.push_back(repetition);
  from.SwitchedOff(component);
  SwitchedOn(component);
}

// --- Advancing ---

void Timeline::Restart() {
  Clock = {};
  m_FixedTime = 0;
}

void Timeline::Advance() {
  StartNewComponents();
  RunFixedSteps();
  m_Update.Run([](Component* component) { component->OnUpdate(); });
  RunRepetitions();
  Routines.AdvanceFrame();
  RunLate(LatePass::Skeletons);
  RunLate(LatePass::RootMotion);
}

void Timeline::RunLate(LatePass pass) {
  m_Late[static_cast<int>(pass)].Run([](Component* component) { component->OnLateUpdate(); });
}

void Timeline::CompactLists() {
  for (ComponentList& list : m_Late) list.Compact();
}

void Timeline::StartNewComponents() {
  m_Starting.Run([this](Component* component) {
    m_Starting.Remove(component->m_Turn);
    // Set before OnStart, so that a component switched off in it leaves the hook lists.
    component->m_IsStarted = true;
    ChangeFrameHooks(component, true);
    if (component->m_Hooks & Component::StartHook) component->OnStart();
  });
}

void Timeline::RunFixedSteps() {
  m_FixedTime += Clock.FrameTime;
  while (m_FixedTime >= engine::Clock::FixedStep) {
    m_FixedTime -= engine::Clock::FixedStep;
    m_FixedStep.Run([](Component* component) { component->OnFixedStep(); });
  }
}

void Timeline::Repeat(Component* owner, Callback<> method, float firstDelay, float interval) {
  m_Repetitions.push_back({owner, std::move(method), firstDelay, interval, Clock.Moment});
}

void Timeline::CancelRepeat(Component* owner, const Callback<>& method) {
  for (Repetition& repetition : m_Repetitions)
    if (repetition.Owner.Get() == owner && repetition.Method == method) repetition.Owner = nullptr;
}

void Timeline::RunRepetitions() {
  // The methods may cancel repetitions, and start others, which wait for the next frame.
  for (size_t i = 0, count = m_Repetitions.size(); i < count; ++i) {
    if (m_Repetitions[i].Since != Clock.Moment) m_Repetitions[i].Left -= Clock.FrameTime;
    // With Left 0.1, Interval 0.1 and a frame of 0.25, Left goes to -0.15, -0.05 and 0.05: two
    // calls.
    while (m_Repetitions[i].Owner && m_Repetitions[i].Left <= 0) {
      // Valid only until the method runs, since a new Repeat may move the vector. So the entry is
      // changed before the call.
      Repetition& repetition = m_Repetitions[i];
      Callback<> method = repetition.Owner->IsOn() ? repetition.Method : nullptr;
      repetition.Left += repetition.Interval;
      if (!method || repetition.Interval <= 0) repetition.Owner = nullptr;
      if (method) Guarded(method);
    }
  }
  std::erase_if(m_Repetitions, [](const Repetition& repetition) { return !repetition.Owner; });
}

}  // namespace engine
