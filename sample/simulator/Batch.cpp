#include "simulator/Batch.h"

#include <csignal>
#include <deque>
#include <numeric>

#include "battle/actions/EnemyAiInstance.h"
#include "battle/actions/EnemyAiPrototype.h"
#include "battle/report/BattleStatisticManager.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "data/GameConfig.h"
#include "engine/core/Format.h"
#include "engine/io/Files.h"
#include "engine/scene/Battle.h"
#include "engine/scene/FrameLoop.h"

namespace simulator {

using namespace game;
using engine::Format, engine::Json;

namespace {

volatile std::sig_atomic_t isStopped = false;

// --- What is played ---

template <engine::RowType T>
T ReadFile(const std::string& path) {
  return engine::ReadRow<T>(Json::Parse(engine::Files::Read(path)));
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
    army.Id = Format("{0}. {1}", ++number, army.Id);
    Check(EnemyAis.Contains(player.AiId), army.Id + ": there is no mind '" + player.AiId + "'.");
    Check(Units.Contains(army.TowerUnit), army.Id + ": there is no tower '" + army.TowerUnit + "'.");
    std::vector<std::string> others = army.Units;
    others.push_back(army.HeroUnit);
    for (const std::string& unit : others)
      Check(unit.empty() || Units.Contains(unit), army.Id + ": there is no unit '" + unit + "'.");
  }
  batch.ReplayTimes = std::max(batch.ReplayTimes, 1);
  return batch;
}

// --- A battle ---

// Each army is led by the mind of its own player.
void SetMinds(const SimulationPlayerPrototype& left, const SimulationPlayerPrototype& right) {
  StageManager& stage = *StageManager::Instance();
  auto lead = [&stage](const engine::Pin<ArmyInstance>& army, const SimulationPlayerPrototype& player) {
    army->SpceialChanceOverride = player.IsSpecialChanceOverrided ? player.SpecialChanceOverride : -1;
    army->Ai->Cleanup();
    return engine::Make<EnemyAiInstance>(EnemyAis.Find(player.AiId), stage.CurrentBattle.Get(), army.Get(),
                                         stage.CurrentBattle->Difficulty);
  };
  engine::Battle::Current()->Command({engine::Nobody, [&] {
                                        stage.PlayerAi = lead(stage.PlayerArmy, left);
                                        stage.EnemyAi = lead(stage.EnemyArmy, right);
                                      }});
  engine::Battle::Current()->Step();
}

// Whether the left one has won. Neither has when it takes too long, or is stopped.
std::optional<bool> Fight(const PvEBattlePrototype& row, const SimulationPlayerPrototype& left,
                          const SimulationPlayerPrototype& right, uint64_t seed) {
  StageManager& stage = *StageManager::Instance();
  stage.BuildBattle({game::BattleType::Story, 0, 0, 0}, row, 0, seed);
  stage.SetArmies(engine::Make<ArmyInstance>(left.Army, true), engine::Make<ArmyInstance>(right.Army, false));
  stage.BuildField();
  stage.StartGame();
  SetMinds(left, right);
  constexpr float longest = 600;
  while (stage.CurrentBattle->IsRunning && stage.CurrentBattle->GameDuration() < longest && !isStopped)
    engine::Battle::Current()->Step();
  std::optional<bool> isWon;
  auto& statistics = *BattleStatisticManager::Instance();
  if (!stage.CurrentBattle->IsRunning)
    isWon = stage.CurrentBattle->Win;
  else if (statistics.SavesEachBattle)
    statistics.Append(statistics.CurrentReport.ToCsv(Format("Unfinished-{0}", statistics.BattleCount + 1)));
  stage.Cleanup();
  engine::FrameLoop::Advance(engine::Battle::StepTime);  // its memory goes with the frame
  return isWon;
}

// --- All of them ---

// How often the player of a line has beaten the one of a column.
using Matrix = std::vector<std::vector<int>>;

std::string MatchupTable(const AutoBatchMatchupPrototype& batch, const Matrix& wins) {
  std::string text = "Matchup Matrix\n";
  for (const SimulationPlayerPrototype& player : batch.Players) text += "," + player.Army.Id;
  for (size_t line = 0; line < wins.size(); ++line) {
    text += "\n" + batch.Players[line].Army.Id;
    for (size_t column = 0; column < wins.size(); ++column)
      text += line == column ? ",----" : Format(",{0}--{1}", wins[line][column], wins[column][line]);
  }
  return text + "\n\n";
}

std::string WinRateTable(const AutoBatchMatchupPrototype& batch, const Matrix& wins) {
  std::string text = "Win Rates Comparison\n,Win,Match,Win Rate\n";
  int battles = batch.ReplayTimes * (static_cast<int>(wins.size()) - 1);
  for (size_t player = 0; player < wins.size(); ++player) {
    int won = std::accumulate(wins[player].begin(), wins[player].end(), 0);
    text += Format("{0},{1},{2},{3:P1}\n", batch.Players[player].Army.Id, won, battles,
                   static_cast<float>(won) / static_cast<float>(battles));
  }
  return text + "\n";
}

void PlayBatch(const AutoBatchMatchupPrototype& batch, Json& sums) {
  BattleStatisticManager& statistics = *BattleStatisticManager::Instance();
  // A battle that is over is remembered until the next one, with its row.
  static std::deque<PvEBattlePrototype> rows;
  PvEBattlePrototype& row = rows.emplace_back();
  row.Stage = batch.StageId;
  Matrix wins(batch.Players.size(), std::vector<int>(batch.Players.size()));
  for (size_t left = 0; left < wins.size(); ++left)
    for (size_t right = left + 1; right < wins.size() && !isStopped; ++right) {
      statistics.Init();
      for (int round = 1; round <= batch.ReplayTimes && !isStopped; ++round)
        if (auto isWon = Fight(row, batch.Players[left], batch.Players[right], static_cast<uint64_t>(round)))
          ++(*isWon ? wins[left][right] : wins[right][left]);
      statistics.SaveAggregateReport();
      sums.Add(statistics.AggregateReport.ToJSON());
      statistics.CleanUp();
    }
  statistics.Append(MatchupTable(batch, wins) + WinRateTable(batch, wins));
}

}  // namespace

Json PlayBatches(const std::string& configPath) {
  auto config = ReadFile<SimulatorGlobalConfig>(configPath);
  Check(!config.BatchedMatchupPaths.empty(), configPath + " names no batched_files.");
  std::vector<AutoBatchMatchupPrototype> batches;
  for (const std::string& path : config.BatchedMatchupPaths) batches.push_back(ReadBatch(path));
  BattleStatisticManager& statistics = *BattleStatisticManager::Instance();
  statistics.SavesEachBattle = !config.SaveAggregateOnly;
  GameConfig::Change().TowerAbilitiesEnabled = config.IsTowersEnabled;
  statistics.CreateNewReportFile();
  Json sums = Json::NewList();
  for (const AutoBatchMatchupPrototype& batch : batches)
    if (!isStopped) PlayBatch(batch, sums);
  return sums;
}

void StopBatches() {
  isStopped = true;
}

}  // namespace simulator
