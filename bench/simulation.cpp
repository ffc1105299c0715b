// How fast two minds fight without a screen, against real time.
#include <benchmark/benchmark.h>

#include "Battle.h"
#include "ProcessorTime.h"
#include "battle/actions/EnemyAiInstance.h"
#include "battle/sim/unit/UnitInstance.h"
#include "data/AssetBundleManager.h"
#include "data/DataTableManager.h"
#include "engine/io/Files.h"
#include "engine/scene/Battle.h"
#include "startup/GameManager.h"

namespace {
// Grows with each call of the operator new below. Quiet compares it before and after a step to see
// whether the step allocated.
size_t allocations = 0;
}

// Replaces the operator for the whole program, and the standard new[] comes through here as well.
// As the memory is from malloc, both forms of delete below have to give it to free.
void* operator new(size_t size) {
  ++allocations;
  return std::malloc(size);
}
void operator delete(void* memory) noexcept {
  std::free(memory);
}
void operator delete(void* memory, size_t) noexcept {
  std::free(memory);
}

namespace {

using namespace game;

StageManager& Start() {
  // The initializer of a static runs only at the first call, so all benchmarks here share one
  // GameManager and one set of loaded tables.
  static bool isStarted = [] {
    engine::Files::UseFolders(
        {engine::Files::PackageFolder(), "/tmp/bench-simulation", "/tmp/bench-simulation"});
    engine::SceneObject::Create("GameManager")->Add<GameManager>();
    // The bundle has to be known before LoadConfigData, which takes the tables from it.
    AssetBundleManager::Instance()->OnInitAssetBundleInfo(
        "extra_gamedata", engine::Bundle::Load("sample/content/bundles/extra_gamedata"));
    DataTableManager::LoadConfigData();
    return true;
  }();
  benchmark::DoNotOptimize(isStarted);
  return *StageManager::Instance();
}

// Starts a battle that can be stepped without a screen. The field has to be there before the game
// starts, and the player's mind is resumed so that both sides act by themselves.
void Build(StageManager& stage, uint64_t seed) {
  BuildBattle(seed);
  stage.BuildField();
  stage.StartGame();
  stage.PlayerAi->Resume();
}

void WholeBattle(benchmark::State& state) {
  StageManager& stage = Start();
  double seconds = 0, took = 0;
  // Counts up from 1, so the twelve rounds fight twelve different battles, and the same twelve in
  // each run.
  uint64_t seed = 0;
  for (auto _ : state) {
    double begin = ProcessorTime();
    Build(stage, ++seed);
    while (stage.CurrentBattle->IsRunning) engine::Battle::Current()->Step();
    seconds += stage.CurrentBattle->GameDuration();
    stage.Cleanup();
    // ProcessorTime is in milliseconds, took in seconds. Building and cleaning up are part of the
    // time.
    took += (ProcessorTime() - begin) / 1000;
  }
  // If battles of 1800 seconds in all took 6 seconds of processor time, this is 300.
  state.counters["times real time"] = seconds / took;
}
BENCHMARK(WholeBattle)->Unit(benchmark::kMillisecond)->Iterations(12);

// So many units a side, which never run out.
void Crowd(benchmark::State& state) {
  StageManager& stage = Start();
  Build(stage, 1);
  // Tops an army up to the number in the benchmark's argument. The army's size ends the loop, and
  // i only takes turns among units 0 to 3.
  auto fill = [&state](ArmyInstance& army) {
    for (int i = 0; static_cast<int>(army.Units().size()) < state.range(0); ++i) army.SpawnUnitFree(i % 4);
  };
  double seconds = 0, took = 0;
  for (auto _ : state) {
    // Renewed in every round, so that the player's tower does not fall and end the battle.
    stage.PlayerArmy->TowerUnit()->SetLife(1e9f);
    fill(*stage.PlayerArmy);
    fill(*stage.EnemyArmy);
    // Starts after the armies are filled, so the two counters leave out spawning, while the
    // benchmark's own time includes it.
    double begin = ProcessorTime();
    for (int step = 0; step < 8 && stage.CurrentBattle->IsRunning; ++step) engine::Battle::Current()->Step();
    took += (ProcessorTime() - begin) / 1000;
    seconds += 8 * engine::Battle::StepTime;
    if (!stage.CurrentBattle->IsRunning) Build(stage, 1);
  }
  state.counters["times real time"] = seconds / took;
  // Processor time for a second of battle, times the length of a step, in microseconds. With 0.01
  // s for each second and steps of 0.1 s it would be 1000.
  state.counters["us a step"] = took / seconds * engine::Battle::StepTime * 1e6;
  stage.Cleanup();
}
BENCHMARK(Crowd)->Arg(30)->Arg(120)->Unit(benchmark::kMicrosecond)->Iterations(2000);

// Both armies march towards each other, and nobody decides anything. Only towers look out now and then.
void Quiet(benchmark::State& state) {
  StageManager& stage = Start();
  Build(stage, 1);
  stage.PlayerAi->Pause();
  stage.EnemyAi->Pause();
  for (ArmyInstance* army : {stage.PlayerArmy.Get(), stage.EnemyArmy.Get()})
    for (int i = 0; i < 4; ++i) army->SpawnUnitFree(i);
  // Steps that are not counted, so that what spawning brings with it is over before the
  // measurement.
  for (int step = 0; step < 20; ++step) engine::Battle::Current()->Step();
  int steps = 0, without = 0;
  for (auto _ : state) {
    size_t before = allocations;
    engine::Battle::Current()->Step();
    // The comparison adds 1 for a step that called new not once, else 0: 76 such steps of 80 give
    // 95 %.
    without += allocations == before;
    ++steps;
  }
  state.counters["% of steps without allocations"] = 100.0 * without / steps;
  stage.Cleanup();
}
// A fixed number of steps, so that each run looks at the same stretch of the march.
BENCHMARK(Quiet)->Iterations(80);

}  // namespace

BENCHMARK_MAIN();
