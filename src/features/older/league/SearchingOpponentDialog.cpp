/*
 * Shows a search of random length when no opponent is saved yet, or passes on at the next frame
 * when one is, and queues the preview either way.
 */
#include "features/older/league/SearchingOpponentDialog.h"

#include "engine/core/Class.h"
#include "features/older/league/PvPBattlePreviewDialog.h"
#include "features/older/league/PvPTracking.h"
#include "foundation/RandomUtil.h"
#include "model/PlayerData.h"
#include "ui/DialogManager.h"

namespace game {

bool SearchingOpponentDialog::DoShow() {
  // A routine left from an earlier showing would queue the preview a second time.
  StopAllRoutines();
  StartRoutine(WaitThenAct());
  return AbstractDialog::DoShow();
}

engine::Routine SearchingOpponentDialog::WaitThenAct() {
  Searching->SetActive(true);
  Found->SetActive(false);
  if (!PlayerData::Get().Record<PvPTracking>().SavedBattle) {
    co_await engine::Seconds(RandomUtil::Range(ShowTimeMin, ShowTimeMax));
    Searching->SetActive(false);
    Found->SetActive(true);
    co_await engine::Seconds(PauseOnFound);
  } else {
    co_await engine::NextFrame();
  }
  DialogManager::QueueDialog<PvPBattlePreviewDialog>();
  CloseDialog();
}

REGISTER(SearchingOpponentDialog)

}  // namespace game
