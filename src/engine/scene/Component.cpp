/*
 * Turns the flags of a component into hook calls and keeps its timeline informed. Refresh compares
 * what the component should be with what it was last told, and calls just the hooks that close the
 * difference. Routines and repeats go to the timeline that the component belongs to at the moment
 * of the call.
 */
#include "engine/scene/Component.h"

#include "engine/scene/SceneRuntime.h"

namespace engine {

Component::Component() = default;
Component::~Component() = default;

const std::string& Component::Name() const {
  return m_Host ? m_Host->Name() : Object::Name();
}
void Component::SetName(std::string name) {
  m_Host->SetName(std::move(name));
}

void Component::SetEnabled(bool enabled) {
  if (m_IsEnabled == enabled) return;
  m_IsEnabled = enabled;
  if (!m_Host) return;
  SceneThread::Check();
  Refresh();
}

void Component::Refresh() {
  if (IsDestroyed() || m_Life == Life::Destroyed) return;
  if (m_Host->IsActive() && m_Life == Life::New) {
    m_Life = Life::Created;
    Call(&Component::OnCreate);
  }
  // Worked out after OnCreate, since that hook may disable the component, deactivate its object or
  // destroy it.
  bool shouldBeOn = m_IsEnabled && m_Host->IsActive() && !IsDestroyed();
  if (shouldBeOn == m_IsOn) return;
  if (!shouldBeOn) return SwitchOff();
  // Set before the hook, so that a Refresh from inside OnEnable finds nothing left to switch on.
  m_IsOn = true;
  SceneRuntime::Get().TimelineOf(this).SwitchedOn(this);
  Call(&Component::OnEnable);
}

void Component::SwitchOff() {
  m_IsOn = false;
  SceneRuntime::Get().TimelineOf(this).SwitchedOff(this);
  Call(&Component::OnDisable);
}

// Once, whatever the hooks destroy; and not for a component that never came to life.
void Component::RunDestroyHook() {
  // The state changes before the hook runs, so a Refresh from inside it returns at once.
  if (std::exchange(m_Life, Life::Destroyed) == Life::Created) Call(&Component::OnDestroy);
}

// By its own clock, whoever switches it on.
void Component::Call(void (Component::*hook)()) {
  GameClock::Shown own(SceneRuntime::Get().TimelineOf(this).Clock);
  Guarded([&] { (this->*hook)(); }, this);
}

void Component::End(When when) {
  if (!m_Host) return MarkGone();  // made, but never added
  auto& runtime = SceneRuntime::Get();
  SceneThread::Check();
  std::erase(m_Host->m_Components, this);
  if (when != When::EndOfFrame) {
    MarkAlive();  // its hooks may still use references to it
    return runtime.EndComponent(this);
  }
  MarkEnding();
  // It leaves the timeline now, though m_IsOn stays set and OnDisable is not called at this point.
  if (m_IsOn) runtime.TimelineOf(this).SwitchedOff(this);
  runtime.TimelineOf(this).Ending.emplace_back(this);
}

RoutineHandle Component::StartRoutine(Routine routine) {
  SceneThread::Check();
  if (!routine) throw NullReference("the routine to start is none");
  // The empty handle answers false to IsRunning, so a caller that asks sees that nothing runs.
  if (!m_Host->IsActive() || IsDestroyed()) return {};
  return SceneRuntime::Get().TimelineOf(this).Routines.Start(this, std::move(routine));
}

void Component::StopRoutine(const RoutineHandle& routine) {
  SceneRuntime::Get().TimelineOf(this).Routines.Stop(routine);
}
void Component::StopAllRoutines() {
  SceneRuntime::Get().TimelineOf(this).Routines.StopAll(this);
}

void Component::Repeat(Callback<> method, float firstDelay, float interval) {
  // Also in its created hook, when it is not on yet.
  if (m_IsEnabled && m_Host->IsActive() && !IsDestroyed())
    SceneRuntime::Get().TimelineOf(this).Repeat(this, std::move(method), firstDelay, interval);
}
void Component::CancelRepeat(const Callback<>& method) {
  SceneRuntime::Get().TimelineOf(this).CancelRepeat(this, method);
}

}  // namespace engine
