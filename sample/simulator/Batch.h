#pragma once

#include <string>
#include <vector>

#include "battle/sim/ArmyPrototype.h"

namespace simulator {

// An army, and the mind that leads it: a row of the table of enemy minds.
struct SimulationPlayerPrototype {
  game::ArmyPrototype Army;
  std::string AiId;
};

// Everybody against everybody, so many times each. Who is named earlier stands on the left.
//   { "StageId": "low-crossing", "ReplayTimes": 10, "Players": [
//     { "AiId": "steady", "Army": { "id": "wardens", "unit01": "gatewarden_01", "level01": 5,
//       "hero": "oda_01", "levelHero": 5, "tower": "lanternkeep_01", "levelTower": 5 } }, … ] }
struct AutoBatchMatchupPrototype {
  std::vector<SimulationPlayerPrototype> Players;
  int ReplayTimes = 1;
  std::string StageId;

  static AutoBatchMatchupPrototype Read(const std::string& path);
  // "2. wardens"
  std::string GetArmyNameWithIndex(size_t player) const;
};

// What the simulator plays, one batch after another.
//   { "batched_files": ["wardens.json"], "agg_only": true, "IsTowersEnabled": false }
struct SimulatorGlobalConfig {
  std::vector<std::string> BatchedMatchupPaths;
  bool SaveAggregateOnly = false, IsTowersEnabled = true;

  static SimulatorGlobalConfig Read(const std::string& path);
};

// Writes one table of statistics for all, and answers its path.
std::string PlayBatches(const SimulatorGlobalConfig& config);

}  // namespace simulator
