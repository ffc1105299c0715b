#include "features/older/league/PvPBattlePreviewDialog.h"

#include "battle/screen/BattleReadyDialog.h"
#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "features/older/league/PvPBattlePrototype.h"
#include "features/older/league/PvPBattles.h"
#include "features/older/league/PvPTracking.h"
#include "features/older/league/SearchingOpponentDialog.h"
#include "model/PlayerData.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/HeroIconItem.h"
#include "ui/TipManagerDialog.h"

namespace game {

namespace {

PvPTracking& Tracking() {
  return PlayerData::Get().Record<PvPTracking>();
}

}  // namespace

void PvPBattlePreviewDialog::Refresh() {
  Tracking().GeneratePvPOpponent();
  if (!Tracking().SavedBattle) return CloseDialog();
  EnemySquad->Show(CardsOf(*Tracking().SavedBattle->EnemyArmyPrototype), CardTemplate,
                   [](HeroIconItem& card, const auto& hero) { card.SetData(*hero); });
  SkipCost->SetData(Tracking().SkipCost());
}

void PvPBattlePreviewDialog::PlayBattle() {
  CloseDialog();
  DialogManager::PopDialog<BattleReadyDialog>()->OnInit(IdOf(*Tracking().SavedBattle));
}

void PvPBattlePreviewDialog::ShowSkipBattle() {
  DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO, "UI_SKIP_BATTLE_DESCRIPTION",
                                                     engine::Bind<&PvPBattlePreviewDialog::OnSkip>(this));
}

void PvPBattlePreviewDialog::OnSkip() {
  if (!Tracking().SkipPvpBattle()) return;
  CloseDialog();
  DialogManager::QueueDialog<SearchingOpponentDialog>();
}

REGISTER(PvPBattlePreviewDialog)

}  // namespace game
