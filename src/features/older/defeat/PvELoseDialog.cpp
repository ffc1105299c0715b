#include "features/older/defeat/PvELoseDialog.h"

#include "battle/modes/BattleCommands.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/oldmaps/BattleSave.h"

namespace game {

void PvELoseDialog::SetData(const BattleSave& battle, int pickedUpGold) {
  const int gold =
      battle.Prototype->LossGold + (GameConfig::Get().BattleGivePickupRewardsOnLoss ? pickedUpGold : 0);
  GoldLabel->SetText(engine::ToText(gold, "N0"));
  XPLabel->SetText(engine::ToText(battle.Prototype->LossExperiencePoint, "N0"));
  for (int i = 0; i < Goals->ChildCount(); ++i)
    Goals->Child(i)->Find("Check")->Get<engine::ui::Sprite>()->SetSpriteName(
        battle.Has(static_cast<GateObjective>(i)) ? "check-on" : "check-off");
}

void PvELoseDialog::BTN_BackToMainScreen() {
  CloseDialog();
  LeaveBattle();
}

REGISTER(PvELoseDialog)

}  // namespace game
