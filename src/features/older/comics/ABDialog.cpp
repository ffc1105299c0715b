#include "features/older/comics/ABDialog.h"

#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"

namespace game {

bool ABDialog::DoShow() {
  ShowPage(0);
  return AbstractDialog::DoShow();
}

void ABDialog::ShowPage(int index) {
  m_PageIndex = index;
  for (int i = 0; i < Pages->ChildCount(); ++i) Pages->Child(i)->SetActive(i == index);
  SkipButton->SetActive(false);
  m_ShowContinueAt = engine::Clock::GameTime() + PageSeconds;
}

void ABDialog::OnUpdate() {
  if (SkipButton->IsActiveSelf() || engine::Clock::GameTime() < m_ShowContinueAt) return;
  if (m_PageIndex == 0 && FirstPageTurnsItself) Continue();
  SkipButton->SetActive(true);
}

void ABDialog::DefaultClick() {
  m_ShowContinueAt = engine::Clock::GameTime();
}

void ABDialog::Continue() {
  if (m_PageIndex + 1 >= Pages->ChildCount()) return CloseDialog();
  engine::PlaySound("page.turn");
  ShowPage(m_PageIndex + 1);
}

REGISTER(ABDialog1)
REGISTER(ABDialog2)

}  // namespace game
