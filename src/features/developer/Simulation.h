#pragma once

#include "battle/sim/ArmyPrototype.h"

namespace game {

// An army, and the mind that leads it: a row of the table of enemy minds.
struct SimulationPlayerPrototype : engine::Row {
  ArmyPrototype Army = Read("Army");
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

struct SimulatorGlobalConfig : engine::Row {
  std::vector<std::string> BatchedMatchupPaths = Read("batched_files");
  bool SaveAggregateOnly = Read("agg_only");
  bool IsTowersEnabled = Read("IsTowersEnabled", true);
  // For who watches: below 0 it is as fast as the machine can show it. In the debug mode nobody leads.
  float TimeScale = Read("spd", 1.f);
  bool IsDebugMode = Read("dbg_mode");
};

// Battles without a player, for who balances them. The simulator plays them, and BattleSimulationManager
// shows them.
struct Simulation {
  SimulatorGlobalConfig Config;
  std::vector<AutoBatchMatchupPrototype> Batches;

  // From a configuration; or from a folder, with batches in its folder "Simulations" and the speed in
  // SimulationSettings.json. Of those batches, `count` from the one with the number `start` on; 0 is all.
  // What can't be played throws.
  static Simulation Read(const std::string& path, int start = 0, int count = 0);
};

// In the next step of the battle: each army is led by the mind of its own player.
void LeadArmies(const SimulationPlayerPrototype& left, const SimulationPlayerPrototype& right);

}  // namespace game
