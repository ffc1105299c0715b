#pragma once

#include "engine/io/Json.h"

namespace game {
struct Simulation;
}

namespace simulator {

// What the simulator plays, one battle after another. Writes one table for all,
// BattleStatisticManager::CurrentCsvPath, and answers the sums of all pairings.
engine::Json PlayBatches(const game::Simulation& simulation);
// From a signal: the present battle ends, and what was counted is saved.
void StopBatches();

}  // namespace simulator
