/*
 * Starts a story battle from a seed: the stage is built first, from the rules row of the battle's
 * id, and then gets both armies. The row is dereferenced at once, so the tables must be loaded
 * before and hold this id.
 */
#pragma once

#include "battle/sim/driver/BattleRules.h"
#include "battle/sim/driver/StageManager.h"

// Two squads of equal strength, except for their towers.
inline void BuildBattle(uint64_t seed) {
  using namespace game;
  auto squad = [](bool isPlayer) {
    ArmyPrototype army;
    army.Units = {"gatewarden_01", "slinger_01", "drumbreaker_01", "reedarcher_01"};
    army.UnitLevels = {5, 5, 5, 5};
    army.HeroUnit = "oda_01";
    army.HeroLevel = army.TowerLevel = 5;
    army.TowerUnit = isPlayer ? "lanternkeep_01" : "mossjaw_01";
    return engine::Make<ArmyInstance>(army, isPlayer);
  };
  StageManager& stage = *StageManager::Instance();
  const BattleId id{game::BattleType::Story, 1, 2, 3};
  stage.BuildBattle(id, *BattleRules::FindRow(id), 0, seed);
  stage.SetArmies(squad(true), squad(false));
}
