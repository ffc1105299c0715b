#include "ui/ClosesWhenTaken.h"

#include "engine/core/Class.h"
#include "ui/AbstractDialog.h"
#include "ui/RedPointSystem.h"

namespace game {

void ClosesWhenTaken::OnEnable() {
  m_IsWaiting = false;
  Refreshed::OnEnable();
}

void ClosesWhenTaken::Refresh() {
  const bool wasWaiting = m_IsWaiting;
  m_IsWaiting =
      std::ranges::any_of(Branches, [](RedPointFunctionBranch news) { return RedPointSystem::Holds(news); });
  if (wasWaiting && !m_IsWaiting) Get<AbstractDialog>()->CloseDialog();
}

REGISTER(ClosesWhenTaken)

}  // namespace game
