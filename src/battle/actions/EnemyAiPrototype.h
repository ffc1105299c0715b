/*
 * Describes one row of AI settings and declares the table that holds them. Each member reads its
 * own column while the row is being constructed, which works because the engine::Row base is
 * complete before the members are initialized.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct EnemyAiPrototype : engine::Row {
  std::string Id = Read("id");
  // When false, EnemyAiInstance starts no machine, and FSM goes unused by its constructor.
  bool ShouldLogicRun = Read("shouldLogicRun");
  std::string FSM = Read("fsm");  // path of the state machine's template
  // Seconds.
  float ThinkRate = Read("thinkRate");
  float SpawnUnitLookAhead = Read("spawnUnitLookAhead");
  float SpawnUnitRateMin = Read("spawnUnitRateMin");
  float SpawnUnitRateMax = Read("spawnUnitRateMax");
  float UpgradeManaLookAhead = Read("upgradeManaLookAhead");
  float UpgradeManaRateMin = Read("upgradeManaRateMin");
  float UpgradeManaRateMax = Read("upgradeManaRateMax");
  // From 0 to 1.
  float SpawnUnitOdds = Read("spawnUnitOdds");
  float SpawnMoreUnitsOdds = Read("spawnMoreUnitsOdds");
  float UpgradeManaOdds = Read("upgradeManaOdds");

  float SpawnScoreCostK = Read("spawnScoreCostK");
  float SpawnScoreHealthK = Read("spawnScoreHealthK");
  float SpawnScoreHealK = Read("spawnScoreHealK");
  float SpawnScoreDamageK = Read("spawnScoreDamageK");
  float SpawnScoreRangeK = Read("spawnScoreRangeK");
  float SpawnScoreRandom = Read("spawnScoreRandom");
};

// Defined in DesignTables.cpp; users look rows up by Id.
extern Table<EnemyAiPrototype, std::string> EnemyAis;

}  // namespace game
