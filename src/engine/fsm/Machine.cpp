/*
 * Runs a machine in small steps. Events collect in m_Raised, and Settle calls TakeStep until
 * nothing is left to do; a step enters the start state, takes up one event, enters one action or
 * follows the finished transition. OnUpdate adds the frame time, sends delayed events that are
 * due, updates the entered actions and settles whatever woke the machine. Hooks may lead to
 * another state or stop the machine, so the code around them compares m_Entry before and after to
 * see whether its state is still the current one.
 */
#include "engine/fsm/Machine.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/scene/SceneThread.h"

namespace engine::fsm {

REGISTER(Machine)

namespace {

// More entries than this within one event are taken for an endless loop.
constexpr int MaxEntriesAtOnce = 1000;

const std::string* FindTransition(const std::vector<Transition>& transitions, std::string_view event) {
  for (const Transition& transition : transitions)
    if (transition.Event == event) return &transition.State;
  return nullptr;
}

}  // namespace

// --- Content ---

State& Machine::AddState(std::string name) {
  if (FindState(name)) throw DuplicateKey(Name() + " has two states '" + name + "'", "name");
  if (Program.Start.empty()) Program.Start = name;
  auto* state = new State(std::move(name));
  state->JoinMachine(this);
  Program.States.emplace_back(state);
  Wake();
  return *state;
}

void Machine::On(std::string event, std::string state) {
  Program.Events.push_back({std::move(event), std::move(state)});
}

Action* Machine::FindAction(std::type_index exactClass) const {
  for (const auto& state : Program.States)
    for (const auto& action : state->Actions())
      if (typeid(*action) == exactClass) return action.Get();
  return nullptr;
}

void Machine::AddVariable(Pin<Variable> variable) {
  if (FindVariable(variable->Name()))
    throw DuplicateKey(Name() + " has two variables '" + variable->Name() + "'", "variable");
  Program.Variables.push_back(std::move(variable));
}

std::vector<Pin<Variable>> Machine::CopyVariables() const {
  std::vector<Pin<Variable>> copies;
  for (const auto& variable : Program.Variables) copies.push_back(variable->Copy());
  return copies;
}

void Machine::OnAfterLoad() {
  if (m_Current) Stop();
  for (const auto& state : Program.States) state->JoinMachine(this);
  Wake();
}

// --- Events ---

void Machine::Send(std::string_view event) {
  if (event.empty() || !IsOn()) return;
  if (!m_Current) Settle();  // enters the start state
  // An event that leads nowhere is dropped here only when none is waiting: a waiting one may
  // change the state, and with it the target of this one.
  if (m_Raised.empty() && !TargetOf(event)) return;
  m_Raised.emplace_back(event);
  m_IsSettled = false;
  Settle();
}

void Machine::Send(std::string_view event, float delay) {
  if (delay <= 0) return Send(event);
  if (event.empty() || !IsOn()) return;
  if (!m_Current) Settle();
  m_Delayed.push_back({std::string(event), m_Time + delay});
  m_NeedsFrames = true;
}

void Machine::SendDue() {
  int entry = m_Entry;
  while (entry == m_Entry) {  // leaving the state drops the rest
    auto next = std::min_element(m_Delayed.begin(), m_Delayed.end(),
                                 [](const auto& a, const auto& b) { return a.Due < b.Due; });
    if (next == m_Delayed.end() || next->Due > m_Time) return;
    // Taken out before it is sent, since Send may clear or extend m_Delayed.
    std::string event = std::move(next->Event);
    m_Delayed.erase(next);
    // HasFinished waits for m_Delayed to be empty, so the finished transition has to be tried
    // again even if this event leads nowhere.
    Wake();
    Send(event);
  }
}

State* Machine::TargetOf(std::string_view event) const {
  const std::string* name = m_Current ? FindTransition(m_Current->Events, event) : nullptr;
  if (!name) name = FindTransition(Program.Events, event);
  return name ? FindState(*name) : nullptr;
}

// --- Running ---

void Machine::OnEnable() {
  // A parked machine that is to restart after all leaves its old state first.
  if (RestartOnEnable) Stop();
  Wake();
}

void Machine::OnDisable() {
  if (RestartOnEnable) Stop();
}

void Machine::OnUpdate() {
  m_Time += Clock::FrameTime();
  if (!m_NeedsFrames) return;
  if (!m_IsSettled) Settle();
  if (!m_Delayed.empty()) SendDue();
  UpdateActions();
  if (!m_IsSettled) Settle();
}

void Machine::UpdateActions() {
  // Worked out afresh before the hooks run, so that a Wake from one of them isn't overwritten.
  m_NeedsFrames = !m_Delayed.empty() || m_GaveUpAt == GameClock::Present().Moment;
  int entry = m_Entry;
  for (size_t i = 0; i < m_EnteredActions; ++i) {
    Action* action = m_Current->m_Actions[i].Get();
    if (action->m_Phase != Action::Phase::Active || !action->m_IsUpdated) continue;
    m_NeedsFrames |= Call(action, &Action::OnUpdate)->m_IsUpdated;
    if (!m_Raised.empty()) Settle();
    if (entry != m_Entry || !IsOn()) return;
  }
}

void Machine::Settle() {
  // After giving up, it does nothing until the clock's moment changes; UpdateActions asks for
  // another frame to go on in.
  if (m_IsInHook || m_GaveUpAt == GameClock::Present().Moment) return;
  int firstEntry = m_Entry;
  while (IsOn()) {
    m_IsSettled = !TakeStep();
    if (m_IsSettled) return;
    if (m_Entry - firstEntry < MaxEntriesAtOnce) continue;
    Console::Error(LogName() + " entered " + std::to_string(MaxEntriesAtOnce) +
                   " states at once, the last one '" + m_Current->Name() + "'; it goes on in the next frame");
    m_GaveUpAt = GameClock::Present().Moment;
    return;
  }
}

// Waiting events come before actions not yet entered: if the first of three actions sends an event
// with a target in OnEnter, the other two aren't entered. An event without a target uses up a step
// all the same.
bool Machine::TakeStep() {
  State* next = nullptr;
  if (!m_Current) {
    next = FindState(Program.Start);
    if (!next) return false;
  } else if (!m_Raised.empty()) {
    next = TargetOf(m_Raised.front());
    m_Raised.erase(m_Raised.begin());
  } else if (m_EnteredActions < m_Current->m_Actions.size()) {
    EnterNextAction();
  } else if (HasFinished()) {
    next = FindState(m_Current->Finished);
    if (!next) return false;
  } else {
    return false;
  }
  if (next) SwitchTo(next);
  return true;
}

bool Machine::HasFinished() const {
  if (m_Current->Finished.empty() || !m_Delayed.empty()) return false;
  // True for a state without actions, which therefore passes straight on to its finished state.
  return std::all_of(m_Current->m_Actions.begin(), m_Current->m_Actions.end(),
                     [](const auto& action) { return action->m_Phase == Action::Phase::Finished; });
}

void Machine::EnterNextAction() {
  // Counted and made active before the hook runs, so that Finish works inside OnEnter and a stop
  // from there runs this action's exit hook too.
  Action* action = m_Current->m_Actions[m_EnteredActions++].Get();
  action->m_Phase = Action::Phase::Active;
  action->m_IsUpdated = action->m_HasUpdate;
  Call(action, &Action::OnEnter);
}

void Machine::SwitchTo(State* next) {
  // What an exit hook sends already belongs to the next state.
  Pin<State> old = std::exchange(m_Current, next);
  size_t entered = std::exchange(m_EnteredActions, 0);
  int entry = ++m_Entry;
  m_Delayed.clear();
  Wake();
  // All go idle before the first exit hook, so that a Finish called from one does nothing.
  for (size_t i = 0; i < entered; ++i) old->m_Actions[i]->m_Phase = Action::Phase::Idle;
  for (size_t i = 0; i < entered; ++i) Call(old->m_Actions[i].Get(), &Action::OnExit);
  // An exit hook may have stopped the machine or started it anew; then this entry is over and
  // isn't announced.
  if (next && entry == m_Entry && OnStateEntered) Guarded([&] { OnStateEntered(next); });
}

void Machine::Stop() {
  SwitchTo(nullptr);
  m_Time = 0;
  // Comes after the exit hooks, so that events they raised are dropped too.
  m_Raised.clear();
  m_IsInHook = false;  // when this comes from a hook of its own, the machine may start anew inside it
}

// --- Actions ---

Pin<Action> Machine::Call(Pin<Action> action, Hook hook) {
  int entry = m_Entry;
  m_IsInHook = true;
  try {
    ((*action).*hook)();
  } catch (...) {
    ReportFailure(*action);
    // A failed action counts as finished, so that it doesn't hold up its state. If the state
    // changed during the hook, the action is left alone: it may already be active for a newer
    // entry.
    if (entry == m_Entry) action->Finish();
  }
  m_IsInHook = false;
  return action;
}

void Machine::ReportFailure(const Action& action) const {
  std::exception_ptr failure = std::current_exception();
  Console::Exception(std::make_exception_ptr(
      EngineException("machine '" + Name() + "', state '" + action.m_State->Name() + "', action " +
                          ReadableTypeName(typeid(action).name()) + " failed",
                      failure)));
}

}  // namespace engine::fsm
