#include "ui/ClosesWhenTaken.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/draw/Input.h"
#include "ui/AbstractDialog.h"
#include "ui/DialogManager.h"
#include "ui/RedPointSystem.h"

namespace game {

void ClosesWhenTaken::OnEnable() {
  m_IsWaiting = false;
  m_SecondsLeft = 0;
  Refreshed::OnEnable();
}

void ClosesWhenTaken::Refresh() {
  const bool wasWaiting = m_IsWaiting;
  m_IsWaiting =
      std::ranges::any_of(Branches, [](RedPointFunctionBranch news) { return RedPointSystem::Holds(news); });
  constexpr float timeToSeeIt = 3;
  if (wasWaiting != m_IsWaiting) m_SecondsLeft = m_IsWaiting ? 0 : timeToSeeIt;
}

void ClosesWhenTaken::OnUpdate() {
  auto* dialog = Get<AbstractDialog>();
  if (m_SecondsLeft <= 0 || DialogManager::CurrentDialog() != dialog) return;
  m_SecondsLeft -= engine::Clock::RealFrameTime();
  if (std::ranges::count(engine::Input::Touches(), engine::TouchPhase::Began, &engine::Touch::Phase) > 0)
    m_SecondsLeft = 0;
  else if (m_SecondsLeft <= 0)
    dialog->CloseDialog();
}

REGISTER(ClosesWhenTaken)

}  // namespace game
