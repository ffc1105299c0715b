/*
 * Ties an action to the machine that runs it: finishing wakes the machine, and events go out
 * through it.
 */
#include "engine/fsm/Action.h"

#include "engine/fsm/Machine.h"

namespace engine::fsm {

SceneObject* Action::Owner() const {
  SceneObject* owner = m_Machine ? m_Machine->Host() : nullptr;
  return owner && !owner->IsDestroyed() ? owner : nullptr;
}

const Object* Action::CallbackOwner() const {
  return m_Machine.Reach();
}

void Action::Finish() {
  if (m_Phase != Phase::Active) return;
  m_Phase = Phase::Finished;
  m_Machine->Wake();
}

Callback<> Action::FinishLater() {
  // Each switch of state raises m_Entry, so a call that comes too late finds another number and
  // does nothing.
  return {m_Machine, [action = Pin<Action>(this), entry = m_Machine->m_Entry] {
            if (action->m_Machine && action->m_Machine->m_Entry == entry) action->Finish();
          }};
}

void Action::Send(const EventName& event, float delay) {
  if (m_Machine) m_Machine->Send(event.Name, delay);
}

}  // namespace engine::fsm
