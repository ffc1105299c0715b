/*
 * Ties the home screen to popups, music and the next battle. Activate starts the reminder check
 * and Cleanup cancels it, so the two must stay paired. OnBattle hands the player's farthest battle
 * to the ready dialog.
 */
#include "features/lobby/MainScreenView.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Class.h"
#include "engine/device/Device.h"
#include "engine/ui/Label.h"
#include "features/battleprep/BattleReadyDialog.h"
#include "features/reminders/ReminderPopups.h"
#include "foundation/AudioManager.h"
#include "model/PlayerData.h"
#include "ui/DialogManager.h"
#include "ui/TipManagerDialog.h"

namespace game {

void MainScreenView::Activate(AbstractGameState*) {
  ReminderPopups::Instance()->CheckForPopups();
}

void MainScreenView::Cleanup(AbstractGameState*) {
  ReminderPopups::Instance()->CancelPopupsCheck();
}

void MainScreenView::OnShow() {
  AudioManager::Instance()->PlayMusic(Music, true);
}

void MainScreenView::OnBattle() {
  DialogManager::PopDialog<BattleReadyDialog>()->OnInit(PlayerData::Get().PlayerFarestBattleID());
}

void MainScreenTopHud::ShowHud(IHudParent*) {
  PlayerName->SetText(PlayerData::Get().Nickname());
}

// Quit is handed over as a function and not called here, so the game goes on until the dialog is
// answered.
void MainScreenTopHud::OnBackButton() {
  DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO, "UI/ExitGame",
                                                     &engine::Device::Quit);
}

REGISTER(MainScreenState)
REGISTER(MainScreenView)
REGISTER(MainScreenTopHud)

}  // namespace game
