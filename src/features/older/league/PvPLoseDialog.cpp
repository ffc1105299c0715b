/*
 * Fills the defeat dialog of the older league from the battle that StageManager still holds and
 * from the score in PvPTracking, then lets AbstractDialog show it.
 */
#include "features/older/league/PvPLoseDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/older/league/PvPBattlePrototype.h"
#include "features/older/league/PvPScore.h"
#include "features/older/league/PvPTracking.h"
#include "model/PlayerData.h"

namespace game {

// No battle, or one of another kind of prototype, returns false before anything is filled in, so
// the code below may rely on row.
bool PvPLoseDialog::DoShow() {
  const BattleInstance* battle = StageManager::FindBattle();
  const auto* row = battle ? dynamic_cast<const PvPBattlePrototype*>(&battle->Prototype) : nullptr;
  if (!row) return false;
  ShowLoss(0, row->RewardLossXp, battle->PickupGoldReward);
  const UnitPrototype* tower = StageManager::Instance()->EnemyArmy->TowerPrototype();
  Opponent->SetSpriteName(tower ? tower->HeadIcon : "");
  VPLabel->SetText(engine::ToText(PlayerData::Get().Record<PvPTracking>().Score->Total(), "N0"));
  return AbstractDialog::DoShow();
}

REGISTER(PvPLoseDialog)

}  // namespace game
