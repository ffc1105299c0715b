#pragma once

#include "battle/sim/ArmyPrototype.h"

namespace simulator {

// An army, and the mind that leads it: a row of the table of enemy minds.
struct SimulationPlayerPrototype : engine::Row {
  game::ArmyPrototype Army = Read("Army");
  std::string AiId = Read("AiId");
};

// Everybody against everybody, so many times each. Who is named earlier stands on the left.
//   { "StageId": "low-crossing", "ReplayTimes": 10, "Players": [
//     { "AiId": "steady", "Army": { "id": "wardens", "unit01": "gatewarden_01", "level01": 5,
//       "hero": "oda_01", "levelHero": 5, "tower": "lanternkeep_01", "levelTower": 5 } }, … ] }
struct AutoBatchMatchupPrototype : engine::Row {
  std::vector<SimulationPlayerPrototype> Players = Read("Players");
  int ReplayTimes = Read("ReplayTimes", 1);
  std::string StageId = Read("StageId");

  // "2. wardens"
  std::string GetArmyNameWithIndex(size_t player) const;
};

// What the simulator plays, one batch after another.
//   { "batched_files": ["wardens.json"], "agg_only": true, "IsTowersEnabled": false }
struct SimulatorGlobalConfig : engine::Row {
  std::vector<std::string> BatchedMatchupPaths = Read("batched_files");
  bool SaveAggregateOnly = Read("agg_only");
  bool IsTowersEnabled = Read("IsTowersEnabled", true);
};

// By the configuration in a file. Writes one table of statistics for all, and answers its path.
std::string PlayBatches(const std::string& configPath);

}  // namespace simulator
