/*
 * Shows the loss gold and experience from the battle's row and marks the goals reached.
 */
#include "features/older/defeat/PvELoseDialog.h"

#include "battle/sim/PvEBattlePrototype.h"
#include "engine/core/Class.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/oldmaps/BattleSave.h"

namespace game {

void PvELoseDialog::SetData(const BattleSave& battle, int pickedUpGold) {
  const PvEBattlePrototype& row = battle.Prototype ? *battle.Prototype : PvEBattles[""];
  ShowLoss(row.LossGold, row.LossExperiencePoint, pickedUpGold);
  // A child's index is taken as its GateObjective, so the children must stand in the enum's order,
  // each with a "Check" that has a Sprite.
  for (int i = 0; i < Goals->ChildCount(); ++i)
    Goals->Child(i)->Find("Check")->Get<engine::ui::Sprite>()->SetSpriteName(
        battle.Has(static_cast<GateObjective>(i)) ? "check-on" : "check-off");
}

REGISTER(PvELoseDialog)

}  // namespace game
