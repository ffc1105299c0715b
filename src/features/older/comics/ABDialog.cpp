#include "features/older/comics/ABDialog.h"

#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "features/older/onboarding/OnboardManager.h"
#include "features/older/onboarding/OnboardTracking.h"
#include "features/profile/LanguageSettingDialog.h"
#include "model/PlayerData.h"
#include "ui/DialogManager.h"

namespace game {

bool ABDialog::DoShow() {
  ShowPage(0);
  return AbstractDialog::DoShow();
}

ComicPage ABDialog::Page() const {
  return m_PageIndex < std::ssize(Timing) ? Timing[m_PageIndex] : ComicPage();
}

void ABDialog::ShowPage(int index) {
  m_PageIndex = index;
  for (int i = 0; i < Pages->ChildCount(); ++i) Pages->Child(i)->SetActive(i == index);
  SkipButton->SetActive(false);
  m_ShowContinueAt = engine::Clock::GameTime() + Page().Seconds;
}

void ABDialog::OnUpdate() {
  if (SkipButton->IsActiveSelf() || engine::Clock::GameTime() < m_ShowContinueAt) return;
  if (Page().TurnsItself) return Continue();
  SkipButton->SetActive(true);
}

void ABDialog::DefaultClick() {
  m_ShowContinueAt = engine::Clock::GameTime();
}

void ABDialog::Continue() {
  if (m_PageIndex + 1 >= Pages->ChildCount()) return End();
  engine::PlaySound("page.turn");
  ShowPage(m_PageIndex + 1);
}

void IntroDialog::End() {
  CloseDialog();
  OnboardManager::Report("comic_complete");
  auto& tracking = PlayerData::Get().Record<OnboardTracking>();
  if (!std::exchange(tracking.IsLocalisationShown, true)) DialogManager::ForceDialog<LanguageSettingDialog>();
}

REGISTER(ABDialog1)
REGISTER(ABDialog2)
REGISTER(BastionarDialog)
REGISTER(IntroDialog)

}  // namespace game
