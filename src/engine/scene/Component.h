#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Fields.h"
#include "engine/core/Routine.h"

namespace engine {

class SceneObject;

// When in the late pass a component runs. The order is fixed. In a battle the first two come in each step,
// the followers once for each shown frame.
enum class LatePass { Skeletons, RootMotion, Followers, EventBus, IntervalJobs };
inline constexpr int LatePassCount = 5;

// A part of a scene object. What content may set on it are plain members named in FIELDS (see Fields.h);
// the engine calls the hooks below, and only those that a class overrides cost anything.
class Component : public Object {
 public:
  // The scene object that carries this component.
  SceneObject* Host() const { return m_Host.Get(); }
  // A component's name is that of its scene object.
  const std::string& Name() const override;
  void SetName(std::string name) override;

  bool IsEnabled() const { return m_IsEnabled; }
  void SetEnabled(bool enabled);
  // Enabled, on an object that is active in the hierarchy, and not destroyed.
  bool IsOn() const { return m_IsOn && !IsDestroyed(); }

  // The first component of a class, base class or interface on the same object: none, or an exception, if
  // there is no such component.
  template <class T>
  T* Find() const;
  template <class T>
  T* Get() const;

  // Starts a routine, whose first step runs at once. It ends when the scene object is destroyed or
  // deactivated. On an inactive object it does nothing.
  RoutineHandle StartRoutine(Routine routine);
  void StopRoutine(const RoutineHandle& routine);
  void StopAllRoutines();

  // Calls a method in game time until it is cancelled or the component is switched off.
  void Repeat(Callback<> method, float firstDelay, float interval);
  void CancelRepeat(const Callback<>& method);

  // --- Hooks ---
  // Once, inside the call that adds or copies the component, or when its object first becomes active.
  // All components of a copied tree exist by then.
  virtual void OnCreate() {}
  virtual void OnEnable() {}
  // Once, in the first frame in which the component is on, before its other frame hooks.
  virtual void OnStart() {}
  // For each 0.02 s of game time.
  virtual void OnFixedStep() {}
  virtual void OnUpdate() {}
  virtual void OnLateUpdate() {}
  virtual LatePass LateUpdatePass() const { return LatePass::Followers; }
  virtual void OnDisable() {}
  virtual void OnDestroy() {}
  // The program goes to the background or comes back; its window loses or gains the focus; it ends.
  virtual void OnPause(bool) {}
  virtual void OnFocus(bool) {}
  virtual void OnQuit() {}
  // Before content settings are written, and after they are read or copied.
  virtual void OnBeforeSave() {}
  virtual void OnAfterLoad() {}

  // Which of the frame hooks above a class overrides, found out while compiling. One that can't be named from
  // here (because it is not public) is an override: those of Component are public.
  enum FrameHook : uint8_t { FixedStepHook = 1, UpdateHook = 2, LateUpdateHook = 4, StartHook = 8 };
  template <class T>
  static constexpr uint8_t FrameHooksOf() {
    using Unchanged = void (Component::*)();
    uint8_t hooks = 0;
    if constexpr (!requires { requires std::is_same_v<decltype(&T::OnFixedStep), Unchanged>; })
      hooks |= FixedStepHook;
    if constexpr (!requires { requires std::is_same_v<decltype(&T::OnUpdate), Unchanged>; })
      hooks |= UpdateHook;
    if constexpr (!requires { requires std::is_same_v<decltype(&T::OnLateUpdate), Unchanged>; })
      hooks |= LateUpdateHook;
    if constexpr (!requires { requires std::is_same_v<decltype(&T::OnStart), Unchanged>; })
      hooks |= StartHook;
    return hooks;
  }

 protected:
  Component();
  ~Component() override;
  void End(When when) override;

 private:
  friend class SceneObject;
  friend class SceneRuntime;
  friend class Timeline;
  friend class TreeCopy;

  // Brings the hooks in line with the flags: created, enabled or disabled.
  void Refresh();
  void SwitchOff();
  void RunDestroyHook();
  void Call(void (Component::*hook)());

  Pin<SceneObject> m_Host;
  uint8_t m_Hooks = 0;                                                       // those that its class overrides
  enum class Life : uint8_t { New, Created, Destroyed } m_Life = Life::New;  // which of these hooks came last
  bool m_IsEnabled = true;
  bool m_IsOn = false;
  bool m_IsStarted = false;
  int64_t m_Turn = 0;  // grows with each switching on of any component: frame hooks run in this order
};

}  // namespace engine

#include "engine/scene/SceneObject.h"
