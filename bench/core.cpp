/*
 * Compares a frame of 10,000 components with plain virtual calls to them, and times the call of a
 * bound method. The first two share their counters through the world: whichever runs first makes
 * them.
 */
#include <benchmark/benchmark.h>

#include "engine/scene/FrameLoop.h"
#include "engine/scene/World.h"

namespace {

constexpr int Count = 10'000;

class Counter : public engine::Component {
 public:
  int Value = 0;
  void OnUpdate() override { ++Value; }
};

void MakeCounters() {
  for (int i = 0; i < Count; ++i) engine::SceneObject::Create("counter")->Add<Counter>();
  // One frame before the measurement, so that the first frame of new components does not count.
  engine::FrameLoop::Advance(0.01f);
}

// What the frame loop is measured against: a virtual call for each of the same components.
void PlainVirtualCalls(benchmark::State& state) {
  // The library may enter a benchmark several times; without this check each entry would add
  // another 10,000 counters.
  if (engine::World::Roots().empty()) MakeCounters();
  std::vector<engine::Component*> components;
  for (Counter* counter : engine::World::FindAll<Counter>()) components.push_back(counter);
  for (auto _ : state)
    for (engine::Component* component : components) component->OnUpdate();
}
BENCHMARK(PlainVirtualCalls)->Unit(benchmark::kMicrosecond)->MinTime(0.5);

void FrameOfComponents(benchmark::State& state) {
  if (engine::World::Roots().empty()) MakeCounters();
  for (auto _ : state) engine::FrameLoop::Advance(0.01f);
}
BENCHMARK(FrameOfComponents)->Unit(benchmark::kMicrosecond)->MinTime(0.5);

void CallOfABoundMethod(benchmark::State& state) {
  auto* counter = engine::SceneObject::Create("counter")->Add<Counter>();
  engine::Callback<> callback = engine::Bind<&Counter::OnUpdate>(counter);
  for (auto _ : state) callback();
}
BENCHMARK(CallOfABoundMethod);

}  // namespace

BENCHMARK_MAIN();
