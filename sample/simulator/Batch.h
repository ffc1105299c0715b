#pragma once

#include "battle/sim/ArmyPrototype.h"

namespace simulator {

// An army, and the mind that leads it: a row of the table of enemy minds.
struct SimulationPlayerPrototype : engine::Row {
  game::ArmyPrototype Army = Read("Army");
  std::string AiId = Read("AiId");
  // How often the special abilities of its units succeed, in place of what their rows say.
  float SpecialChanceOverride = Read("SpecialChanceOverride");
  bool IsSpecialChanceOverrided = Read("IsSpecialChanceOverrided");
};

// Everybody against everybody, so many times each. Who is named earlier stands on the left.
// sample/simulator/heroes.json is one.
struct AutoBatchMatchupPrototype : engine::Row {
  std::vector<SimulationPlayerPrototype> Players = Read("Players");
  int ReplayTimes = Read("ReplayTimes", 1);
  std::string StageId = Read("StageId");
};

// What the simulator plays, one batch after another.
struct SimulatorGlobalConfig : engine::Row {
  std::vector<std::string> BatchedMatchupPaths = Read("batched_files");
  bool SaveAggregateOnly = Read("agg_only");
  bool IsTowersEnabled = Read("IsTowersEnabled", true);
};

// By the configuration in a file. Writes one table for all, BattleStatisticManager::CurrentCsvPath, and
// answers the sums of all pairings. What can't be played throws.
engine::Json PlayBatches(const std::string& configPath);
// From a signal: the present battle ends, and what was counted is saved.
void StopBatches();

}  // namespace simulator
