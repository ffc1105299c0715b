/*
 * Reads simulated battles from JSON and hands the armies of a running battle to the minds they
 * name. Simulation::Read gets its batch paths from a configuration or a folder, then reads and
 * checks each batch in turn, so a wrong name throws at reading and not in the middle of a battle.
 * LeadArmies belongs to a later moment, when a stage stands: it queues a command that replaces the
 * minds on both sides.
 */
#include "features/developer/Simulation.h"

#include "battle/actions/EnemyAiInstance.h"
#include "battle/actions/EnemyAiPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Console.h"
#include "engine/core/Format.h"
#include "engine/io/Files.h"
#include "engine/scene/Battle.h"

namespace game {

using engine::Console, engine::Files, engine::Format, engine::Json;

namespace {

template <engine::RowType T>
T ReadFile(const std::string& path) {
  return engine::ReadRow<T>(Json::Parse(Files::Read(path)));
}

void Check(bool isRight, const std::string& problem) {
  if (!isRight) throw engine::ArgumentError(problem);
}

// Armies are told apart by their numbers: "2. wardens".
AutoBatchMatchupPrototype ReadBatch(const std::string& path) {
  auto batch = ReadFile<AutoBatchMatchupPrototype>(path);
  Check(batch.Players.size() > 1, path + " needs two players or more.");
  int number = 0;
  for (SimulationPlayerPrototype& player : batch.Players) {
    ArmyPrototype& army = player.Army;
    // Numbered before the checks below, so that their messages tell two armies of the same name
    // apart.
    army.Id = Format("{0}. {1}", ++number, army.Id);
    Check(EnemyAis.Contains(player.AiId), army.Id + ": there is no mind '" + player.AiId + "'.");
    Check(Units.Contains(army.TowerUnit), army.Id + ": there is no tower '" + army.TowerUnit + "'.");
    std::vector<std::string> others = army.Units;
    others.push_back(army.HeroUnit);
    // Units and hero may be left empty, the tower may not.
    for (const std::string& unit : others)
      Check(unit.empty() || Units.Contains(unit), army.Id + ": there is no unit '" + unit + "'.");
  }
  batch.ReplayTimes = std::max(batch.ReplayTimes, 1);
  return batch;
}

// The range counts .json files before the empty ones are dropped: of three files, start 1 and
// count 1 pick the second, and if that is empty, nothing is left. A start behind the end also
// leaves nothing, and Simulation::Read then throws.
SimulatorGlobalConfig ReadFolder(const std::string& folder, int start, int count) {
  const std::string settings = folder + "/SimulationSettings.json", batches = folder + "/Simulations/";
  std::vector<std::string> paths;
  for (const std::string& name : Files::List(batches))
    if (name.ends_with(".json")) paths.push_back(batches + name);
  paths.erase(paths.begin(), paths.begin() + std::min<ptrdiff_t>(start, std::ssize(paths)));
  if (count > 0 && count < std::ssize(paths)) paths.resize(count);
  std::erase_if(paths, [](const std::string& path) {
    const bool isEmpty = Json::Parse(Files::Read(path)).Size() == 0;
    if (isEmpty) Console::Error("File has invalid values: " + path);
    return isEmpty;
  });
  const int speed = Files::Exists(settings) ? Json::Parse(Files::Read(settings)).Int("SpeedSetting", 1) : 1;
  // Goes through a row like a configuration file, so what isn't named here keeps its default, such
  // as IsTowersEnabled.
  return engine::ReadRow<SimulatorGlobalConfig>(Json::NewObject({{"batched_files", paths}, {"spd", speed}}));
}

}  // namespace

Simulation Simulation::Read(const std::string& path, int start, int count) {
  Simulation simulation{path.ends_with(".json") ? ReadFile<SimulatorGlobalConfig>(path)
                                                : ReadFolder(path, start, count)};
  Check(!simulation.Config.BatchedMatchupPaths.empty(), path + " names no batched_files.");
  for (const std::string& batch : simulation.Config.BatchedMatchupPaths)
    simulation.Batches.push_back(ReadBatch(batch));
  return simulation;
}

void LeadArmies(const SimulationPlayerPrototype& left, const SimulationPlayerPrototype& right) {
  auto lead = [](const engine::Pin<ArmyInstance>& army, const SimulationPlayerPrototype& player) {
    BattleInstance* battle = StageManager::FindBattle();
    // -1 stands for no override.
    army->SpceialChanceOverride = player.IsSpecialChanceOverrided ? player.SpecialChanceOverride : -1;
    army->Ai->Cleanup();
    return engine::Make<EnemyAiInstance>(EnemyAis.Find(player.AiId), battle, army.Get(), battle->Difficulty);
  };
  // Only the addresses of both players are kept, so they must outlive the step in which the
  // command runs.
  engine::Battle::Current()->Command({engine::Nobody, [=, left = &left, right = &right] {
                                        StageManager& stage = *StageManager::Instance();
                                        stage.PlayerAi = lead(stage.PlayerArmy, *left);
                                        stage.EnemyAi = lead(stage.EnemyArmy, *right);
                                      }});
}

}  // namespace game
