#include "simulator/Batch.h"

#include <deque>

#include "battle/actions/EnemyAiInstance.h"
#include "battle/actions/EnemyAiPrototype.h"
#include "battle/report/BattleStatisticManager.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "data/GameConfig.h"
#include "engine/core/Format.h"
#include "engine/io/Files.h"
#include "engine/scene/Battle.h"
#include "engine/scene/FrameLoop.h"

namespace simulator {

using namespace game;
using engine::Format;

namespace {

template <engine::RowType T>
T ReadFile(const std::string& path) {
  return engine::ReadRow<T>(engine::Json::Parse(engine::Files::Read(path)));
}

// Each army is led by the mind of its own player.
void SetMinds(const SimulationPlayerPrototype& left, const SimulationPlayerPrototype& right) {
  StageManager& stage = *StageManager::Instance();
  auto make = [&stage](const engine::Pin<ArmyInstance>& army, const std::string& id) {
    army->Ai->Cleanup();
    return engine::Make<EnemyAiInstance>(EnemyAis.Find(id), stage.CurrentBattle.Get(), army.Get(),
                                         stage.CurrentBattle->Difficulty);
  };
  engine::Battle::Current()->Command({engine::Nobody, [&] {
                                        stage.PlayerAi = make(stage.PlayerArmy, left.AiId);
                                        stage.EnemyAi = make(stage.EnemyArmy, right.AiId);
                                      }});
  engine::Battle::Current()->Step();
}

// Whether the left one has won.
bool Fight(const PvEBattlePrototype& row, const SimulationPlayerPrototype& left,
           const SimulationPlayerPrototype& right, uint64_t seed) {
  StageManager& stage = *StageManager::Instance();
  stage.BuildBattle({game::BattleType::Story, 0, 0, 0}, row, 0, seed);
  stage.SetArmies(engine::Make<ArmyInstance>(left.Army, true), engine::Make<ArmyInstance>(right.Army, false));
  stage.BuildField();
  stage.StartGame();
  SetMinds(left, right);
  constexpr float longest = 600;
  while (stage.CurrentBattle->IsRunning && stage.CurrentBattle->GameDuration() < longest)
    engine::Battle::Current()->Step();
  bool isWon = stage.CurrentBattle->Win;
  stage.Cleanup();
  engine::FrameLoop::Advance(engine::Battle::StepTime);  // its memory goes with the frame
  return isWon;
}

// How often the player of a line has beaten the one of a column.
using Matrix = std::vector<std::vector<int>>;

std::string MatchupTable(const AutoBatchMatchupPrototype& batch, const Matrix& wins) {
  std::string text = "Matchup Matrix\n";
  for (size_t player = 0; player < wins.size(); ++player) text += "," + batch.GetArmyNameWithIndex(player);
  for (size_t line = 0; line < wins.size(); ++line) {
    text += "\n" + batch.GetArmyNameWithIndex(line);
    for (size_t column = 0; column < wins.size(); ++column)
      text += line == column
                  ? ",----"
                  : Format(",{0}--{1}", wins[line][column], batch.ReplayTimes - wins[line][column]);
  }
  return text + "\n\n";
}

std::string WinRateTable(const AutoBatchMatchupPrototype& batch, const Matrix& wins) {
  std::string text = "Win Rates Comparison\n,Win,Match,Win Rate\n";
  int battles = batch.ReplayTimes * (static_cast<int>(wins.size()) - 1);
  for (size_t player = 0; player < wins.size(); ++player) {
    int won = 0;
    for (int count : wins[player]) won += count;
    text += Format("{0},{1},{2},{3:P1}\n", batch.GetArmyNameWithIndex(player), won, battles,
                   battles > 0 ? static_cast<float>(won) / static_cast<float>(battles) : -1);
  }
  return text + "\n";
}

void PlayBatch(const AutoBatchMatchupPrototype& batch) {
  BattleStatisticManager& statistics = *BattleStatisticManager::Instance();
  // A battle that is over is remembered until the next one, with its row.
  static std::deque<PvEBattlePrototype> rows;
  PvEBattlePrototype& row = rows.emplace_back();
  row.Stage = batch.StageId;
  Matrix wins(batch.Players.size(), std::vector<int>(batch.Players.size()));
  for (size_t left = 0; left < batch.Players.size(); ++left)
    for (size_t right = left + 1; right < batch.Players.size(); ++right) {
      statistics.Init();
      for (int round = 1; round <= std::max(batch.ReplayTimes, 1); ++round) {
        bool isWon = Fight(row, batch.Players[left], batch.Players[right], static_cast<uint64_t>(round));
        ++(isWon ? wins[left][right] : wins[right][left]);
      }
      statistics.SaveAggregateReport();
      statistics.CleanUp();
    }
  statistics.Append(MatchupTable(batch, wins) + WinRateTable(batch, wins));
}

}  // namespace

std::string AutoBatchMatchupPrototype::GetArmyNameWithIndex(size_t player) const {
  return Format("{0}. {1}", player + 1, Players[player].Army.Id);
}

std::string PlayBatches(const std::string& configPath) {
  auto config = ReadFile<SimulatorGlobalConfig>(configPath);
  BattleStatisticManager& statistics = *BattleStatisticManager::Instance();
  statistics.SavesEachBattle = !config.SaveAggregateOnly;
  GameConfig::Change().TowerAbilitiesEnabled = config.IsTowersEnabled;
  statistics.CreateNewReportFile();
  for (const std::string& path : config.BatchedMatchupPaths)
    PlayBatch(ReadFile<AutoBatchMatchupPrototype>(path));
  return statistics.CurrentCsvPath;
}

}  // namespace simulator
