/*
 * Shows the opponent saved in PvPTracking beside the player's squads, and leads either into the
 * battle or on to another search. Refresh has an opponent generated before it reads the saved one,
 * and the other methods work with that same record. Skipping goes through a question first, whose
 * answer calls OnSkip.
 */
#include "features/older/league/PvPBattlePreviewDialog.h"

#include "battle/screen/BattleReadyDialog.h"
#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "features/older/league/PvPBattlePrototype.h"
#include "features/older/league/PvPBattles.h"
#include "features/older/league/PvPTracking.h"
#include "features/older/league/SearchingOpponentDialog.h"
#include "features/squad/BattleSquad.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/HeroIconItem.h"
#include "ui/TabStrip.h"
#include "ui/TipManagerDialog.h"

namespace game {

namespace {

PvPTracking& Tracking() {
  return PlayerData::Get().Record<PvPTracking>();
}

}  // namespace

void PvPBattlePreviewDialog::Refresh() {
  Tracking().GeneratePvPOpponent();
  // Must come before the lines below, which dereference the saved battle.
  if (!Tracking().SavedBattle) return CloseDialog();
  EnemySquad->Show(CardsOf(*Tracking().SavedBattle->EnemyArmyPrototype), CardTemplate,
                   [](HeroIconItem& card, const auto& hero) { card.SetData(*hero); });
  // Nothing is chosen on the first Refresh, so the tabs are set up with squad 1. Later ones leave
  // the player's choice alone.
  if (Squads->Chosen() == 0) Squads->Show(BattleSquad::MainTabs(), 1);
  // Draws the cards again for the chosen squad, whether or not the tabs were just set up.
  OnSquad(Squads->Chosen());
  SkipCost->SetData(Tracking().SkipCost());
}

void PvPBattlePreviewDialog::OnSquad(int index) {
  PlayerSquad->Show(BattleSquad::Of({LeagueType}, index).AllMembers(), CardTemplate,
                    [](HeroIconItem& card, const auto& hero) { card.SetData(*hero); });
}

void PvPBattlePreviewDialog::PlayBattle() {
  CloseDialog();
  auto ready = DialogManager::PopDialog<BattleReadyDialog>();
  ready->OnInit(IdOf(*Tracking().SavedBattle));
  // Carries the squad chosen here over to the next dialog.
  ready->Squads->Choose(Squads->Chosen());
}

void PvPBattlePreviewDialog::ShowSkipBattle() {
  DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO, "UI_SKIP_BATTLE_DESCRIPTION",
                                                     engine::Bind<&PvPBattlePreviewDialog::OnSkip>(this));
}

void PvPBattlePreviewDialog::OnSkip() {
  // If the skip doesn't go through, this dialog stays open and no search starts.
  if (!Tracking().SkipPvpBattle()) return;
  CloseDialog();
  DialogManager::QueueDialog<SearchingOpponentDialog>();
}

REGISTER(PvPBattlePreviewDialog)

}  // namespace game
