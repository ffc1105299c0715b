#pragma once

#include "engine/core/Callback.h"
#include "engine/fsm/Parameter.h"

namespace engine::fsm {

class Machine;
class State;

// One step of a state's work. Its parameters are plain members that content sets:
//
//   class Wait : public fsm::Action {
//    public:
//     Float Time = 1.0f;
//     Event FinishEvent;
//     FIELDS(Action, Time, FinishEvent)
//     void OnEnter() override;
//   };
//
// and REGISTER(Wait) in its .cpp. One object serves every entry of its state.
class Action : public Counted {
 public:
  // --- Parameter kinds ---
  using Float = Parameter<float>;
  using Int = Parameter<int>;
  using Bool = Parameter<bool>;
  using Text = Parameter<std::string>;
  using Vector = Parameter<Vector3>;
  using SceneObjectParameter = Parameter<Ref<SceneObject>>;
  using Event = EventName;
  template <class T>
  using Store = fsm::Store<T>;
  using VariableEntries = fsm::VariableEntries;

  // Reads as none when the machine is destroyed.
  const Ref<fsm::Machine>& Machine() const { return m_Machine; }
  // The scene object that carries the machine; none when it is destroyed.
  SceneObject* Owner() const;

  bool IsActive() const { return m_Phase == Phase::Active; }

  // Callbacks to an action go with its machine.
  const Object* CallbackOwner() const override;

  // --- Hooks ---
  // Once, right after construction and before content sets the parameters.
  virtual void OnReset() {}
  virtual void OnEnter() {}
  // Every frame until the action has finished or its state is left.
  virtual void OnUpdate() { m_HasUpdate = m_IsUpdated = false; }
  // For each entry, when the state is left.
  virtual void OnExit() {}

 protected:
  // This action's work is done. When all actions of a state have finished, it takes its finished transition.
  // Does nothing when the state has been left.
  void Finish();
  // Finishes for what reports back later, when the state may have been left and entered again: it finishes
  // only the entry in which it was asked for.
  //   model->Play(0, "Attack_01", false, FinishLater());
  Callback<> FinishLater();

  // Nothing is left to do in each frame, but the action goes on: until its state is entered again, OnUpdate
  // isn't called. A machine that only waits costs nothing.
  void StopUpdates() { m_IsUpdated = false; }

  // To the action's own machine. With a delay it comes so many seconds of game time later, unless the state
  // is left before.
  void Send(const EventName& event, float delay = 0);

 private:
  friend class fsm::Machine;
  friend class fsm::State;

  enum class Phase : uint8_t { Idle, Active, Finished };

  Ref<fsm::Machine> m_Machine;
  fsm::State* m_State = nullptr;
  Phase m_Phase = Phase::Idle;
  bool m_HasUpdate = true;  // false once it has shown that its class has none
  bool m_IsUpdated = true;
};

}  // namespace engine::fsm
