/*
 * Carries out a developer's cheat on a running battle. Do takes both armies from the stage and
 * passes the work to the calls that the battle itself uses, so the usual consequences follow. Both
 * armies must exist, while towers, minds and the script may be missing, and a cheat that needs a
 * missing one does nothing.
 */
#include "battle/sim/driver/BattleCheat.h"

#include "battle/actions/AiUtils.h"
#include "battle/actions/EnemyAiInstance.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "engine/fsm/Machine.h"

namespace game {

namespace {

// Heroes die as well; only towers are spared.
void KillSoldiers(const ArmyInstance& army) {
  for (UnitInstance* unit :
       army.FindUnits([](const UnitInstance& unit) { return unit.Prototype->UnitType != UnitType::Tower; })) {
    // Cleared first, so that nobody is on record as the killer when the logic machine gets DEAD.
    // Life is 0 by then, too.
    unit->LastHitBy = nullptr;
    unit->SetLife(0);
    unit->SendLogicEvent("DEAD");
  }
}

}  // namespace

void Do(BattleCheat cheat, StageManager& stage) {
  ArmyInstance &own = *stage.PlayerArmy, &enemy = *stage.EnemyArmy;
  UnitInstance *ownTower = own.TowerUnit(), *enemyTower = enemy.TowerUnit();
  switch (cheat) {
    case BattleCheat::KillAll:
      KillSoldiers(own);
      return KillSoldiers(enemy);
    case BattleCheat::KillEnemies:
      return KillSoldiers(enemy);
    case BattleCheat::KillOwn:
      return KillSoldiers(own);
    case BattleCheat::KillEnemyTower:
      return stage.KillTower(&enemy);
    case BattleCheat::KillOwnTower:
      return stage.KillTower(&own);
    case BattleCheat::HoldTowers:
      for (UnitInstance* tower : {ownTower, enemyTower})
        if (tower) tower->Buffs.AddBuff({.BuffType = BuffType::Invulnerable});
      return;
    case BattleCheat::FillMana: {
      constexpr float plenty = 5000;
      own.SetResourceTier(std::numeric_limits<int>::max());
      own.CurrentResources += plenty;
      return;
    }
    case BattleCheat::ReadyTower:
      if (ownTower) ownTower->LastAttack = UnitInstance::LongAgo;
      return;
    case BattleCheat::FireEnemyTower:
      if (!enemyTower) return;
      // Must come before the shot, or the tower might still be waiting since its last one.
      enemyTower->LastAttack = UnitInstance::LongAgo;
      enemy.FireTowerAbility(true, AiUtils::GetTowerTargetX(enemy));
      return;
    case BattleCheat::CallEnemyHero:
      if (enemy.HeroPrototype()) enemy.SpawnHero({.IgnoreCost = true});
      return;
    case BattleCheat::Freeze:
      // The enemy is the one who uses the skill, so these try its effect on the player's side.
      return enemy.UseSkill(PickupType::Freeze);
    case BattleCheat::Charm:
      return enemy.UseSkill(PickupType::Charm);
    case BattleCheat::Repulse:
      return enemy.UseSkill(PickupType::Repulse);
    case BattleCheat::StopEnemy:
      // Nothing here wakes the mind again.
      if (stage.EnemyAi) stage.EnemyAi->Pause();
      return;
    case BattleCheat::StopScript:
      // A battle without a script has no machine.
      if (stage.CurrentBattle->FSM) stage.CurrentBattle->FSM->SetActive(false);
      return;
  }
}

}  // namespace game
