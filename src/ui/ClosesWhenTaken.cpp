/*
 * Closes its dialog after a countdown that starts when the last of the awaited news goes. Refresh
 * notices that change, and OnUpdate counts down in real time, only while the dialog is the current
 * one; a touch ends the countdown.
 */
#include "ui/ClosesWhenTaken.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/draw/Input.h"
#include "engine/ui/TouchRouter.h"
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
  // Only a change counts: with nothing there from the start m_IsWaiting stays false, and no
  // countdown begins.
  if (wasWaiting == m_IsWaiting) return;
  // News that arrives during the countdown stops it.
  m_SecondsLeft = 0;
  if (!m_IsWaiting) CloseSoon();
}

void ClosesWhenTaken::CloseSoon() {
  constexpr float timeToSeeIt = 3;
  m_SecondsLeft = timeToSeeIt;
}

void ClosesWhenTaken::OnUpdate() {
  auto* dialog = Get<AbstractDialog>();
  if (m_SecondsLeft <= 0 || DialogManager::CurrentDialog() != dialog) return;
  const bool isTouched =
      std::ranges::count(engine::Input::Touches(), engine::TouchPhase::Began, &engine::Touch::Phase) > 0;
  m_SecondsLeft = isTouched ? 0 : m_SecondsLeft - engine::Clock::RealFrameTime();
  if (isTouched || m_SecondsLeft > 0) return;
  dialog->CloseDialog();
  engine::ui::TouchRouter::Get().IgnoreInput();
}

REGISTER(ClosesWhenTaken)

}  // namespace game
