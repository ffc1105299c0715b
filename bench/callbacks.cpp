/*
 * Times a call through a callback that is bound to a method; reading the counter each time keeps
 * the compiler from dropping the call.
 */
#include <benchmark/benchmark.h>

#include "engine/core/Event.h"

namespace {

struct Counter : engine::Object {
  int Value = 0;
  void Count() { ++Value; }
};

void CallOfABind(benchmark::State& state) {
  auto* counter = new Counter;
  engine::Callback<> callback = engine::Bind<&Counter::Count>(counter);
  for (auto _ : state) {
    callback();
    benchmark::DoNotOptimize(counter->Value);
  }
  DestroyNow(counter);
}
BENCHMARK(CallOfABind);

}  // namespace

BENCHMARK_MAIN();
