#pragma once

#include "engine/fsm/Action.h"

namespace engine::fsm {

struct Transition {
  std::string Event;
  std::string State;
};

// A named state of a machine: what it does, and where events lead from it.
class State : public Counted {
 public:
  explicit State(std::string name) : m_Name(std::move(name)) {}

  const std::string& Name() const { return m_Name; }
  const std::vector<Pin<Action>>& Actions() const { return m_Actions; }

  template <class T>
  T* Add() {
    auto* action = new T;
    Add(action);
    return action;
  }
  // A new action, whose parameters are set afterwards.
  void Add(Action* action);

  // Where it leads: on an event, or when all actions have finished ("" stays).
  std::vector<Transition> Events;
  std::string Finished;
  State& On(std::string event, std::string state);
  State& OnFinished(std::string state);

 private:
  friend class Machine;
  void JoinMachine(Machine* machine);

  std::string m_Name;
  std::vector<Pin<Action>> m_Actions;
  Ref<Machine> m_Machine;
};

}  // namespace engine::fsm
