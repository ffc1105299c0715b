#pragma once

#include "engine/core/EnumTable.h"

namespace game {

class StageManager;

// What a developer may do to a battle, by StageManager::Cheat.
ENUM(BattleCheat, KillAll, KillEnemies, KillOwn, KillEnemyTower, KillOwnTower, HoldTowers, FillMana,
     ReadyTower, FireEnemyTower, CallEnemyHero, Freeze, Charm, Repulse, StopEnemy, StopScript);

void Do(BattleCheat cheat, StageManager& stage);

}  // namespace game
