/*
 * Registers the stock actions and carries out those that are not templates. Apart from the wait,
 * each does its whole work on entry and finishes in the same call. Events go out before Finish, so
 * a transition they cause comes ahead of the state's finished transition.
 */
#include "engine/fsm/StockActions.h"

#include "engine/core/Class.h"
#include "engine/fsm/Machine.h"
#include "engine/scene/Battle.h"

namespace engine::fsm {

REGISTER(Wait)
REGISTER(CompareFloats)
REGISTER(CompareInts)
REGISTER(CompareTexts)
REGISTER(TestBool)
REGISTER(SetVariables)
REGISTER(RandomBranch)
REGISTER(SendEvent)
REGISTER(ActivateObject)

void Wait::OnEnter() {
  m_End = Machine()->Time() + Time;
}

void Wait::OnUpdate() {
  if (Machine()->Time() < m_End) return;
  Send(FinishEvent);
  Finish();
}

void CompareTexts::OnEnter() {
  Send(A.Get() == B.Get() ? Equal : Different);
  Finish();
}

void TestBool::OnEnter() {
  Send(Value ? True : False);
  Finish();
}

void SetVariables::OnEnter() {
  for (const VariableEntry& entry : Values) {
    Variable* variable = Machine()->FindVariable(entry.Name);
    if (!variable) throw MissingKey("there is no variable '" + entry.Name + "'");
    if (entry.Value) variable->Assign(*entry.Value);
  }
  Finish();
}

void RandomBranch::OnEnter() {
  auto weight = [this](size_t index) { return index < Weights.size() ? Weights[index] : 1.f; };
  float total = 0;
  for (size_t i = 0; i < Events.size(); ++i) total += weight(i);
  bool isInBattle = Owner() && Owner()->IsInBattle();
  float drawn = (isInBattle ? Battle::Random() : Random::Shared()).NextFloat() * total;
  // Three events with Weights {2} weigh 2, 1 and 1: a draw of 2.5 out of 4 loses the first 2, and
  // 0.5 is below 1, so the second is sent. The last one is taken untested, so rounding cannot run
  // past the end.
  size_t chosen = 0;
  while (chosen + 1 < Events.size() && drawn >= weight(chosen)) drawn -= weight(chosen++);
  if (chosen < Events.size()) Send(Events[chosen]);
  Finish();
}

void SendEvent::OnEnter() {
  // A bound target that yields no object sends nothing; only an unbound one falls back to the own
  // machine.
  SceneObject* target = Target.Get();
  if (target)
    for (fsm::Machine* machine : target->GetAll<fsm::Machine>()) machine->Send(Name.Name, Delay);
  else if (!Target.Bound())
    Send(Name, Delay);
  Finish();
}

void ActivateObject::OnEnter() {
  SceneObject* target = Target.Get();
  if (!target && !Target.Bound()) target = Owner();
  if (target) target->SetActive(Active);
  Finish();
}

}  // namespace engine::fsm
