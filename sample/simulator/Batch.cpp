/*
 * Lets the players of a batch fight each other, every pairing for a set number of rounds, and
 * turns the results into tables and sums. PlayBatches sets the switches and opens the report,
 * PlayBatch goes through the pairings, and Fight takes one battle from building to cleanup. They
 * share the StageManager and the BattleStatisticManager, so battles must run one after another.
 * The stop flag is looked at between steps, rounds, pairings and batches, so a stop still passes
 * through the cleanup and the tables.
 */
#include "simulator/Batch.h"

#include <csignal>
#include <deque>
#include <numeric>

#include "battle/report/BattleStatisticManager.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "data/GameConfig.h"
#include "engine/core/Format.h"
#include "engine/scene/Battle.h"
#include "engine/scene/FrameLoop.h"
#include "features/developer/Simulation.h"

namespace simulator {

using namespace game;
using engine::Format, engine::Json;

namespace {

// A volatile sig_atomic_t is what a signal handler may write while other code reads it. Nothing
// sets it back, so after a stop later calls play no battle.
volatile std::sig_atomic_t isStopped = false;

// --- A battle ---

// Whether the left one has won. Neither has when it takes too long, or is stopped.
std::optional<bool> Fight(const PvEBattlePrototype& row, const SimulationPlayerPrototype& left,
                          const SimulationPlayerPrototype& right, uint64_t seed) {
  StageManager& stage = *StageManager::Instance();
  stage.BuildBattle({game::BattleType::Story, 0, 0, 0}, row, 0, seed);
  stage.SetArmies(engine::Make<ArmyInstance>(left.Army, true), engine::Make<ArmyInstance>(right.Army, false));
  stage.BuildField();
  stage.StartGame();
  LeadArmies(left, right);
  engine::Battle::Current()->Step();
  constexpr float longest = 600;
  while (stage.CurrentBattle->IsRunning && stage.CurrentBattle->GameDuration() < longest && !isStopped)
    engine::Battle::Current()->Step();
  // Stays empty for a battle without a decision, so PlayBatch counts it for neither side. With a
  // BattleCount of 3, its report is named Unfinished-4.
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

// Only pairs with left < right are played, but both halves of the matrix are filled. If A beat B 3
// times and lost once, A's line says 3--1 and B's says 1--3.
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
  // Everybody meets each of the others ReplayTimes times: 4 players and 10 rounds make 30 battles
  // each. This is the planned number, so undecided rounds count as battles too.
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
  // A deque that grows at its end leaves its elements where they are, so references to earlier
  // rows stay valid.
  PvEBattlePrototype& row = rows.emplace_back();
  row.Stage = batch.StageId;
  Matrix wins(batch.Players.size(), std::vector<int>(batch.Players.size()));
  for (size_t left = 0; left < wins.size(); ++left)
    for (size_t right = left + 1; right < wins.size() && !isStopped; ++right) {
      statistics.Init();
      // The round is also the seed, so every pairing is played with the same seeds, from 1 to
      // ReplayTimes.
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

Json PlayBatches(const Simulation& simulation) {
  BattleStatisticManager& statistics = *BattleStatisticManager::Instance();
  // Set before the first battle, since Fight reads it to decide whether an unfinished one is
  // saved.
  statistics.SavesEachBattle = !simulation.Config.SaveAggregateOnly;
  GameConfig::Change().TowerAbilitiesEnabled = simulation.Config.IsTowersEnabled;
  statistics.CreateNewReportFile();
  Json sums = Json::NewList();
  for (const AutoBatchMatchupPrototype& batch : simulation.Batches)
    if (!isStopped) PlayBatch(batch, sums);
  return sums;
}

void StopBatches() {
  isStopped = true;
}

}  // namespace simulator
