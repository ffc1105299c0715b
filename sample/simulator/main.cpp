// Plays the campaign for who balances it: each stage, with squads of three strengths.
//   simulate [--battles 100] [--jobs 3] [--stage 1-4] [--check]
// With --check it fails when a stage can't be won, or never ends.
// Or batches of armies against each other: simulate --config FILE
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <thread>

#include "battle/report/BattleStatisticManager.h"
#include "data/DataTableManager.h"
#include "engine/io/Files.h"
#include "simulator/Batch.h"
#include "simulator/Campaign.h"
#include "startup/AssetBundleManager.h"
#include "startup/GameManager.h"
#include "ui/GameScreen.h"

namespace {

using namespace simulator;

struct Options {
  int Battles = 100;
  int Jobs = static_cast<int>(std::thread::hardware_concurrency());
  std::string Stage;   // "" is all
  std::string Config;  // of batches
  bool IsCheck = false;
};

Options ReadOptions(int count, char** arguments) {
  Options options;
  for (int i = 1; i < count; ++i) {
    std::string option = arguments[i];
    std::string value = i + 1 < count ? arguments[i + 1] : "";
    if (option == "--battles") options.Battles = std::atoi(value.c_str());
    if (option == "--jobs") options.Jobs = std::atoi(value.c_str());
    if (option == "--stage") options.Stage = value;
    if (option == "--config") options.Config = value;
    if (option == "--check") options.IsCheck = true;
  }
  return options;
}

void StartGame() {
  engine::Files::UseFolders(
      {engine::Files::PackageFolder(), "/tmp/bastionar-simulate", "/tmp/bastionar-simulate"});
  engine::SceneObject::Create("GameManager")->Add<game::GameManager>();
  game::MakeGameScreen();
  game::AssetBundleManager::Instance()->OnInitAssetBundleInfo(
      "extra_gamedata", engine::Bundle::Load("sample/content/bundles/extra_gamedata"));
  game::DataTableManager::LoadConfigData();
  game::BattleStatisticManager::Instance()->IsReportingBattleStatistic = false;
}

// What several processes fill, each with every so-and-so-many battle.
class Outcomes {
 public:
  Outcomes(size_t stages, int battles)
      : m_Battles(battles),
        m_All(static_cast<Outcome*>(mmap(nullptr, stages * Squads.size() * battles * sizeof(Outcome),
                                         PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0))) {}
  Outcome* Of(size_t stage, size_t squad) { return m_All + (stage * Squads.size() + squad) * m_Battles; }

 private:
  int m_Battles;
  Outcome* m_All;
};

void PlayShare(const std::vector<StageAims>& stages, const Options& options, int job, Outcomes& outcomes) {
  int number = 0;
  for (size_t stage = 0; stage < stages.size(); ++stage)
    for (size_t squad = 0; squad < Squads.size(); ++squad)
      for (int battle = 0; battle < options.Battles; ++battle)
        if (number++ % options.Jobs == job)
          outcomes.Of(stage, squad)[battle] = Fight(stages[stage], Squads[squad].second, battle + 1);
}

template <class Value>
double Mean(const Outcome* outcomes, int count, Value value) {
  double sum = 0, counted = 0;
  for (int i = 0; i < count; ++i)
    if (auto number = value(outcomes[i]); number >= 0) {
      sum += number;
      ++counted;
    }
  return counted > 0 ? sum / counted : 0;
}

void Print(const StageAims& stage, size_t index, Outcomes& outcomes, int battles) {
  std::printf("%s %-15s", stage.Stage.c_str(), stage.Battle.c_str());
  for (size_t squad = 0; squad < Squads.size(); ++squad)
    std::printf(
        "  %3.0f (%3d)",
        Mean(outcomes.Of(index, squad), battles, [](const Outcome& end) { return end.IsWon * 100.0; }),
        stage.Wins.at(Squads[squad].first));
  const Outcome* usual = outcomes.Of(index, 1);
  std::printf(
      "   %4.0f (%3d)   %4.0f (%3d)   %4.1f (%.1f)   %4.1f   %3.0f\n",
      Mean(usual, battles, [](const Outcome& end) { return end.Seconds; }), stage.Seconds,
      Mean(usual, battles, [](const Outcome& end) { return end.IsWon ? end.TowerLeft * 100 : -1; }),
      stage.TowerLeft,
      Mean(usual, battles, [](const Outcome& end) { return end.Seconds / std::max(end.Decisions, 1); }),
      stage.Decision, Mean(usual, battles, [](const Outcome& end) { return end.Turns; }),
      Mean(usual, battles, [](const Outcome& end) { return end.IsDecided ? 0.0 : 100.0; }));
}

// A strong squad wins at least once, and somebody has something to do.
bool IsSound(const StageAims& stage, size_t index, Outcomes& outcomes, int battles) {
  const Outcome* strong = outcomes.Of(index, 2);
  bool isWon = std::any_of(strong, strong + battles, [](const Outcome& end) { return end.IsWon; });
  bool isAwake = std::all_of(strong, strong + battles, [](const Outcome& end) { return end.Decisions > 5; });
  if (!isWon) std::printf("%s can't be won\n", stage.Stage.c_str());
  if (!isAwake) std::printf("%s is asleep\n", stage.Stage.c_str());
  return isWon && isAwake;
}

}  // namespace

int main(int count, char** arguments) {
  Options options = ReadOptions(count, arguments);
  if (!options.Config.empty()) {
    StartGame();
    std::printf("%s\n", PlayBatches(options.Config).c_str());
    return 0;
  }
  std::vector<StageAims> stages = ReadAims();
  if (!options.Stage.empty())
    std::erase_if(stages, [&](const StageAims& stage) { return stage.Stage != options.Stage; });
  Outcomes outcomes(stages.size(), options.Battles);
  for (int job = 0; job < options.Jobs; ++job)
    if (fork() == 0) {
      StartGame();
      PlayShare(stages, options, job, outcomes);
      std::fflush(nullptr);
      _exit(0);
    }
  bool hasFailed = false;
  for (int status; wait(&status) > 0;) hasFailed |= status != 0;

  std::printf(
      "Wins of %d in %%, and the aims. The other columns tell of the usual squad.\n"
      "                         starter       usual      strong       seconds   tower left %%  s a decision  "
      "turns  undecided %%\n",
      options.Battles);
  for (size_t stage = 0; stage < stages.size(); ++stage)
    Print(stages[stage], stage, outcomes, options.Battles);
  if (options.IsCheck)
    for (size_t stage = 0; stage < stages.size(); ++stage)
      hasFailed |= !IsSound(stages[stage], stage, outcomes, options.Battles);
  return hasFailed;
}
