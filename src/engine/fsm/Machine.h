#pragma once

#include <typeindex>

#include "engine/core/Event.h"
#include "engine/fsm/Program.h"
#include "engine/scene/Component.h"

namespace engine::fsm {

// A state machine: named states that do their actions, and events that lead from one to the next.
//
// `Send` is synchronous: it runs through exit and enter hooks, finished transitions and the machines that
// they send to before it returns. An event that comes while a hook of this machine runs is taken up when the
// hook returns. The start state is entered at the first event or frame, so that variables can be set before.
class Machine : public Component {
  // What each frame touches comes first and close together: most machines have nothing to do.
  double m_Time = 0;
  bool m_NeedsFrames = true;  // false when the next frame has nothing to do
  bool m_IsSettled = false;   // until an event comes or an action finishes
  bool m_IsInHook = false;    // then events wait in m_Raised
  int m_Entry = 0;            // grows with each entry of a state
  Pin<State> m_Current;
  size_t m_EnteredActions = 0;  // so many of the current state's actions, from the first
  int64_t m_GaveUpAt = -1;      // the moment of an endless loop

 public:
  // Whether switching the machine off leaves its state (and switching it on enters the start state).
  // Otherwise it is parked inside its state and goes on there.
  bool RestartOnEnable = true;

  // --- Events and the current state ---
  // Looks at the transitions of the current state, then at the global ones. A machine that is off takes none.
  void Send(std::string_view event);
  // So many seconds of game time later, unless the machine leaves its state before. As long as one is on its
  // way, the finished transition waits.
  void Send(std::string_view event, float delay);
  // None before the first event or frame.
  State* CurrentState() const { return m_Current.Get(); }
  engine::Event<State*> OnStateEntered;
  // Seconds of game time that it has run since its start; they stand still while it is parked.
  double Time() const { return m_Time; }

  // --- What it does ---
  fsm::Program Program;
  FIELDS(Component, RestartOnEnable, Program)

  // For machines made in code. The first state added is the start state, unless another one is set.
  State& AddState(std::string name);
  // A global transition: it holds in every state that has none of its own for the event.
  void On(std::string event, std::string state);
  template <class T>
  VariableOf<T>* AddVariable(std::string name, T value = T()) {
    auto* variable = new VariableOf<T>(std::move(name), std::move(value));
    AddVariable(variable);
    return variable;
  }

  State* FindState(std::string_view name) const { return Program.FindState(name); }
  // The first action of exactly this class, in the order of states and actions.
  template <class T>
  T* FindAction() const {
    return static_cast<T*>(FindAction(typeid(T)));
  }
  Action* FindAction(std::type_index exactClass) const;

  // --- Variables ---
  Variable* FindVariable(std::string_view name) const { return Program.FindVariable(name); }
  // The value of a variable; none when there is none of that name and kind.
  template <class T>
  T* FindVariable(std::string_view name) const {
    Variable* variable = FindVariable(name);
    return variable && variable->Kind() == KindOf<T> ? &variable->As<T>() : nullptr;
  }
  // Independent copies, in the same order.
  std::vector<Pin<Variable>> CopyVariables() const;

  void OnAfterLoad() override;
  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override;

 private:
  friend class Action;
  friend class State;

  void AddVariable(Pin<Variable> variable);

  using Hook = void (Action::*)();
  struct DelayedEvent {
    std::string Event;
    double Due;  // by the machine's own time
  };

  void Wake() {
    m_NeedsFrames = true;
    m_IsSettled = false;
  }
  void SendDue();
  void UpdateActions();

  // Goes on until no event, no action to enter and no finished transition is left.
  void Settle();
  bool TakeStep();
  State* TargetOf(std::string_view event) const;
  bool HasFinished() const;
  void EnterNextAction();
  // Runs the exit hooks of the actions that were entered. Their events go to the next state.
  void SwitchTo(State* next);
  void Stop();

  // Answers the action, whose hook may have replaced the program that held it.
  Pin<Action> Call(Pin<Action> action, Hook hook);
  void ReportFailure(const Action& action) const;

  std::vector<std::string> m_Raised;
  std::vector<DelayedEvent> m_Delayed;
};

}  // namespace engine::fsm
