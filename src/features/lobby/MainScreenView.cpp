#include "features/lobby/MainScreenView.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/device/Device.h"
#include "engine/ui/Label.h"
#include "features/battleprep/BattleCommands.h"
#include "foundation/AudioManager.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "ui/DialogManager.h"
#include "ui/TipManagerDialog.h"

namespace game {

void MainScreenView::OnShow() {
  AudioManager::Instance()->PlayMusic(Music, true);
}

void MainScreenView::OnBattle() {
  const PlayerData& player = PlayerData::Get();
  StartBattle(player.PlayerFarestBattleID(), player.Formation().begin()->second->HeroIDS);
}

void MainScreenTopHud::ShowHud(IHudParent*) {
  const PlayerData& player = PlayerData::Get();
  PlayerName->SetText(player.Nickname());
  Gold->SetText(engine::ToText(player.GetAmount(PlayerDataKey::Gold), "n0"));
  Gems->SetText(engine::ToText(player.GetAmount(PlayerDataKey::Diamond), "n0"));
}

void MainScreenTopHud::OnBackButton() {
  DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO, "UI/ExitGame",
                                                     &engine::Device::Quit);
}

REGISTER(MainScreenState)
REGISTER(MainScreenView)
REGISTER(MainScreenTopHud)

}  // namespace game
