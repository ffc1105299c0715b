/*
 * Fills the labels that the defeat dialogs share and leads out of the battle.
 */
#include "features/older/defeat/LoseDialog.h"

#include "battle/modes/BattleCommands.h"
#include "data/GameConfig.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"

namespace game {

void LoseDialog::ShowLoss(int64_t gold, int64_t experience, int pickedUpGold) {
  // With the setting, 100 gold and 20 picked up show as 120, otherwise as 100.
  if (GameConfig::Get().BattleGivePickupRewardsOnLoss) gold += pickedUpGold;
  GoldLabel->SetText(engine::ToText(gold, "N0"));
  XPLabel->SetText(engine::ToText(experience, "N0"));
}

void LoseDialog::BTN_BackToMainScreen() {
  CloseDialog();
  LeaveBattle();
}

}  // namespace game
