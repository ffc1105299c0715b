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
  m_Machine->m_NeedsFrames = true;
}

void Action::Finish(int entry) {
  if (entry == Entry()) Finish();
}

int Action::Entry() const {
  return m_Machine ? m_Machine->m_Entry : 0;
}

void Action::Send(const EventName& event, float delay) {
  if (m_Machine) m_Machine->Send(event.Name, delay);
}

}  // namespace engine::fsm
