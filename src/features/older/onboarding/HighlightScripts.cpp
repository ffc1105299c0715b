/*
 * General lessons that a step sets up with its own widget, text or list of steps, and two small
 * ones that bring up a dialog. Those for widgets wait first and search afterwards, and end without
 * a word if the widget is missing. They pause the game only after the widget is found, so a failed
 * search leaves no battle standing still.
 */
#include "features/older/onboarding/HighlightScripts.h"

#include "engine/core/Class.h"
#include "features/older/comics/ABDialog.h"
#include "features/older/onboarding/AvailableForOnboarding.h"
#include "features/older/onboarding/OnboardManager.h"
#include "features/reminders/RateTheGameDialog.h"
#include "foundation/TimeManager.h"
#include "ui/DialogManager.h"
#include "ui/GlassPaneManager.h"

namespace game {

engine::Routine HighlightClickableUI::OnExecute() {
  if (m_Options.BlocksInput) GlassPaneManager::BlockInput();
  if (m_Options.Delay > 0) {
    co_await engine::RealSeconds(m_Options.Delay);
    if (ShouldBreak()) co_return;
  }
  engine::SceneObject* widget = AvailableForOnboarding::FindWidget(m_Widget);
  // NeedsBattle is tested after the delay, since the battle may have ended in the meantime.
  if (!widget || (m_Options.NeedsBattle && !BattleRunning())) co_return;
  if (m_Options.PausesGame) TimeManager::PauseGame();
  if (m_Options.Text) Pane().ShowOnScreenText(*m_Options.Text, m_Options.Align, TextBubbleClickMode::Ignore);
  const std::vector widgets{widget, AvailableForOnboarding::FindWidget(m_Options.OrWidget)};
  co_await Lift(widgets);
}

engine::Routine HighlightAndExplain::OnExecute() {
  constexpr float untilCalm = 1.5f, untilShown = 0.2f;
  // Asked once and kept, so that the wait, the pause and the reading time agree even if the battle
  // ends during the wait.
  const bool isInBattle = BattleRunning();
  // In a battle the wait comes before the input is blocked, and the player can go on playing for
  // that time. Elsewhere the input is blocked first.
  if (isInBattle) co_await engine::Seconds(untilCalm);
  GlassPaneManager::BlockInput();
  if (!isInBattle) co_await engine::RealSeconds(untilShown);
  engine::SceneObject* widget = AvailableForOnboarding::FindWidget(m_Widget);
  if (!widget) co_return;
  if (isInBattle) TimeManager::PauseGame();
  PointAt(widget);
  const float readingTakes = isInBattle ? 1 : 3;
  co_await Pane().ShowOnScreenText(m_Text, TextBubble::Align::Center, TextBubbleClickMode::Close,
                                   readingTakes);
  Report(m_Reports);
}

engine::Routine MarkStepsComplete::OnExecute() {
  OnboardManager::CompleteSteps(m_Steps);
  co_return;
}

engine::Routine ResetSteps::OnExecute() {
  OnboardManager::ResetSteps(m_Steps);
  co_return;
}

engine::Routine OBMultiTask::OnExecute() {
  // Its destructor cancels the parts however this routine ends, even if it is destroyed while it
  // waits. It refers to m_Scripts, so the script must outlive the routine.
  struct Parts {
    const std::vector<engine::Pin<OnboardScript>>& Scripts;
    ~Parts() {
      for (const auto& script : Scripts) script->Cancel();
    }
  } parts{m_Scripts};
  // All are started before the first is awaited, or they would run one after the other. Parts of
  // 1, 3 and 2 seconds thus take about 3 seconds together, not 6.
  std::vector<engine::RoutineHandle> runs;
  for (const auto& script : m_Scripts)
    runs.push_back(OnboardManager::Instance()->StartRoutine(script->Execute()));
  for (const auto& run : runs) co_await run;
}

// The parts run as routines of their own, so the pause has to be handed on to each.
void OBMultiTask::OnPaused(bool isPaused) {
  for (const auto& script : m_Scripts) script->SetPaused(isPaused);
}

namespace {

class RateGame final : public OnboardScript {
  engine::Routine OnExecute() override {
    constexpr float delay = 0.5f;
    co_await engine::RealSeconds(delay);
    DialogManager::QueueDialog<RateTheGameDialog>();
  }
};
REGISTER(RateGame)

class ShowIntroComic final : public OnboardScript {
  engine::Routine OnExecute() override {
    DialogManager::PopDialog<IntroDialog>();
    co_return;
  }
};
REGISTER(ShowIntroComic)

}  // namespace

}  // namespace game
