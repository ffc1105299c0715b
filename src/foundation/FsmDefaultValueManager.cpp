/*
 * Copies the machine's variables once, in OnCreate, and assigns them back in OnEnable.
 */
#include "foundation/FsmDefaultValueManager.h"

#include "engine/core/Class.h"

namespace game {

void FsmDefaultValueManager::OnCreate() {
  m_AttachedFsm = Find<engine::fsm::Machine>();
  if (m_AttachedFsm) m_DefaultVars = m_AttachedFsm->CopyVariables();
}

void FsmDefaultValueManager::OnEnable() {
  if (!m_AttachedFsm || !m_AttachedFsm->RestartOnEnable) return;
  // Matched by name; a variable that the machine no longer has is passed over.
  for (const auto& first : m_DefaultVars)
    if (engine::fsm::Variable* present = m_AttachedFsm->FindVariable(first->Name())) present->Assign(*first);
}

REGISTER(FsmDefaultValueManager)

}  // namespace game
