/*
 * Connects the battle screen with the game's states: the back button pauses and asks, and leaving
 * the state asks for a cache clean and sets the time factor to 1 before the usual exit runs.
 */
#include "battle/view/GameStageView.h"

#include "battle/sim/driver/StageManager.h"
#include "engine/core/Class.h"
#include "features/lobby/MainScreenView.h"
#include "foundation/CacheCleaner.h"
#include "foundation/OriginalTimeUtils.h"
#include "ui/DialogManager.h"
#include "ui/TipManagerDialog.h"
#include "ui/TransitionEffectManager.h"

namespace game {

void PlayStageState::OnBackPressed() {
  auto* view = dynamic_cast<GameStageView*>(View());
  // While the time is paused the button does nothing, so no second dialog opens over the first.
  if (view && !OriginalTimeUtils::Paused()) view->OnPause();
}

bool PlayStageState::CanSaveData() const {
  const BattleInstance* battle = StageManager::FindBattle();
  // No saving in the middle of a running battle.
  return !battle || !battle->IsRunning;
}

engine::Routine PlayStageState::OnExit(GameStateTransitionOption transition) {
  CacheCleaner::RequestClean();
  OriginalTimeUtils::SetTimeK(1);
  co_await AbstractGameState::OnExit(std::move(transition));
}

void GameStageView::OnPause() {
  OriginalTimeUtils::Pause();
  DialogManager::PopDialog<TipManagerDialog>()->Show(
      MessageBoxShowBtnType::TWO, "UI/PAUSEUI/PAUSEGAMEDES",
      [] {
        // Both answers have to resume, since the pause was set before the dialog opened.
        OriginalTimeUtils::Resume();
        TransitionEffectManager::ChangeState<MainScreenState>();
      },
      &OriginalTimeUtils::Resume);
}

REGISTER(PlayStageState)
REGISTER(GameStageView)

}  // namespace game
