// How long the player waits at a login for his model. The first one may take 5 ms, a later one 2 ms.
#include <benchmark/benchmark.h>

#include "WellGrownPlayer.h"
#include "model/DataManager.h"

namespace {

void FirstLogin(benchmark::State& state) {
  const ::Init player = WellGrownPlayer();
  for (auto _ : state) {
    state.PauseTiming();
    auto* data = engine::SceneObject::Create("data")->Add<game::DataManager>();
    state.ResumeTiming();
    if (!data->BuildNativerPlayer(player)) state.SkipWithError("no player");
    state.PauseTiming();
    engine::DestroyNow(data->Host());
    state.ResumeTiming();
  }
}
BENCHMARK(FirstLogin)->Unit(benchmark::kMillisecond);

void LaterLogin(benchmark::State& state) {
  const ::Init player = WellGrownPlayer();
  auto* data = engine::SceneObject::Create("data")->Add<game::DataManager>();
  data->BuildNativerPlayer(player);
  for (auto _ : state)
    if (!data->BuildNativerPlayer(player)) state.SkipWithError("another player");
}
BENCHMARK(LaterLogin)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();
