/*
 * Keeps actions pointing at the state they were added to and at that state's machine, also when
 * the state joins a machine later.
 */
#include "engine/fsm/State.h"

#include "engine/fsm/Machine.h"

namespace engine::fsm {

void State::Add(Action* action) {
  m_Actions.emplace_back(action);
  action->m_State = this;
  action->m_Machine = m_Machine;
  // Comes last, so that the hook finds its state set.
  action->OnReset();
}

void State::JoinMachine(Machine* machine) {
  m_Machine = machine;
  for (const auto& action : m_Actions) action->m_Machine = machine;
}

State& State::On(std::string event, std::string state) {
  Events.push_back({std::move(event), std::move(state)});
  return *this;
}

State& State::OnFinished(std::string state) {
  Finished = std::move(state);
  return *this;
}

}  // namespace engine::fsm
