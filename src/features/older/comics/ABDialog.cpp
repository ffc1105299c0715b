/*
 * Plays a comic page by page. ShowPage makes one child of Pages active, hides the button and sets
 * the time from which the reader may go on; OnUpdate waits for it, then shows the button or, on a
 * page that turns itself, calls Continue, which leads to the next page or to End. The derived
 * dialogs keep this course and change its end or add to its first page.
 */
#include "features/older/comics/ABDialog.h"

#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/tween/ClipPlayer.h"
#include "features/older/onboarding/OnboardManager.h"
#include "features/older/onboarding/OnboardTracking.h"
#include "features/settings/LanguageSettingDialog.h"
#include "model/PlayerData.h"
#include "ui/DialogManager.h"

namespace game {

bool ABDialog::DoShow() {
  ShowPage(0);
  return AbstractDialog::DoShow();
}

// With two entries in Timing, the third page gets a default ComicPage: three seconds, then the
// button.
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
  // Once the button is there, nothing is left to do until Continue.
  if (SkipButton->IsActiveSelf() || engine::Clock::GameTime() < m_ShowContinueAt) return;
  if (Page().TurnsItself) return Continue();
  SkipButton->SetActive(true);
}

// Moving m_ShowContinueAt to now lets the next OnUpdate go on. ShowPage leaves m_LastTap alone, so
// the pause spans pages too: after a tap at 10.0 one at 10.3 is ignored, one at 10.5 counts.
void ABDialog::DefaultClick() {
  constexpr float pause = 0.5f;  // two taps of one finger count once
  const double now = engine::Clock::GameTime();
  if (now - m_LastTap < pause) return;
  m_LastTap = m_ShowContinueAt = now;
  auto* player = Pages->Child(m_PageIndex)->Find<engine::ClipPlayer>();
  if (!player) return;
  // Puts the clip at its end and samples it, so that the finished picture shows at once.
  player->Find(player->StartClip->Name())->SetFraction(1);
  player->Sample();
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

bool SmashDialog1::DoShow() {
  m_Seconds = 0;
  return ABDialog::DoShow();
}

// The base goes first, as it may turn the page, and PageIndex must then be the new one. The text
// rises from -250: after 28 seconds it is at 28 * 24 - 250 = 422.
void SmashDialog1::OnUpdate() {
  ABDialog::OnUpdate();
  constexpr float pixelsPerSecond = 24, below = -250;
  constexpr float changes[] = {28, 34, 44, 54, 64, 75, 82, 100, 120, 130, 140, 150, 160, 170};
  const bool isCrawling = PageIndex() == 0;
  ScrollingText->SetActive(isCrawling);
  if (isCrawling) m_Seconds += engine::Clock::FrameTime();
  ScrollingText->SetLocalPosition({0, below + m_Seconds * pixelsPerSecond, 0});
  // Counts the changes already past: at 50 seconds these are 28, 34 and 44, so Captions[3]. On
  // later pages the count is 0 and the first caption returns. Captions needs at least one entry;
  // if there are few, the last one stays.
  const auto caption = static_cast<size_t>(
      std::ranges::count_if(changes, [&](float change) { return isCrawling && change <= m_Seconds; }));
  ButtonText->SetTerm(Captions.at(std::min(caption, Captions.size() - 1)));
}

REGISTER(ABDialog1)
REGISTER(ABDialog2)
REGISTER(BastionarDialog)
REGISTER(IntroDialog)
REGISTER(SmashDialog1)

}  // namespace game
