// Laying out texts and making their quads: what a screen full of new labels costs, and one that stays.
#include "precompiled.h"

#include <benchmark/benchmark.h>

#include "engine/text/TextLayout.h"

namespace {

constexpr int Labels = 1000;

// Twenty characters each, different in every round.
std::string LabelText(int number) {
  std::string digits = std::to_string(number);
  return std::string("Level up your army, ").replace(20 - digits.size(), digits.size(), digits);
}

const engine::TextStyle Style{.Size = 24, .Overflow = engine::TextOverflow::ShrinkToFit};
const engine::Vector2 Box{300, 40};

void NewLabels(benchmark::State& state) {
  int number = 0;
  for (auto _ : state)
    for (int i = 0; i < Labels; ++i)
      benchmark::DoNotOptimize(engine::TextLayout::Of(LabelText(++number), Style, Box)->Mesh({}, 1));
}
BENCHMARK(NewLabels)->Unit(benchmark::kMillisecond);

void NewLayouts(benchmark::State& state) {
  int number = 0;
  for (auto _ : state)
    for (int i = 0; i < Labels; ++i)
      benchmark::DoNotOptimize(engine::TextLayout::Of(LabelText(++number), Style, Box));
}
BENCHMARK(NewLayouts)->Unit(benchmark::kMillisecond);

void UnchangedLabel(benchmark::State& state) {
  std::string text = LabelText(1);
  for (auto _ : state) benchmark::DoNotOptimize(engine::TextLayout::Of(text, Style, Box));
}
BENCHMARK(UnchangedLabel);

}  // namespace

BENCHMARK_MAIN();
