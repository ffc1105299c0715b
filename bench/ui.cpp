// A screen of 2,000 widgets, of which 50 change in each frame: how long a frame takes, and how many widgets
// are built again.

#include <benchmark/benchmark.h>

#include "engine/draw/Texture.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/World.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Root.h"
#include "engine/ui/Start.h"

using namespace engine;
using namespace engine::ui;

namespace {

constexpr int Widgets = 2000;
// Goes up whenever a widget fills its mesh, through the handler that MakeScreen adds to each.
int built = 0;

// Half pictures, half numbers.
std::vector<Widget*> MakeScreen() {
  // The library calls a benchmark several times, for each argument and to find the number of
  // rounds, but the interface may be started only once.
  static bool isStarted = (ui::Start(), true);
  (void)isStarted;
  SceneObject* root = Root::Create("Screen")->Host();
  root->Add<Panel>();
  std::vector<Widget*> widgets;
  for (int i = 0; i < Widgets; ++i) {
    SceneObject* object = SceneObject::Create("Widget", root);
    // Fifty columns, 40 apart, and forty rows, 25 apart: widget 73 is in column 23 of row 1, at
    // -80, -475.
    object->SetLocalPosition({i % 50 * 40 - 1000, i / 50 * 25 - 500, 0});
    if (i % 2) {
      auto* picture = object->Add<Image>();
      picture->SetTexture(Texture::White());
      widgets.push_back(picture);
    } else {
      auto* label = object->Add<Label>();
      label->SetText(std::to_string(i));
      widgets.push_back(label);
    }
    widgets.back()->OnPostFill += [](Widget*, std::vector<Vertex>&) { ++built; };
  }
  // Lets the first building of all widgets pass; the caller then sets the count to 0.
  for (int i = 0; i < 5; ++i) FrameLoop::Advance(1 / 60.f);
  return widgets;
}

void ChangeWidgets(benchmark::State& state) {
  std::vector<Widget*> widgets = MakeScreen();
  auto changing = static_cast<int>(state.range(0));
  built = 0;
  int frame = 0;
  for (auto _ : state) {
    ++frame;
    for (int i = 0; i < changing; ++i) {
      // Spreads the changes evenly. With 50 the stride is 40, which meets only even numbers and so
      // only labels; with 2000 it is 1, and pictures change too. With 0 the loop does not run, so
      // nothing is divided by 0.
      Widget* widget = widgets[i * (Widgets / changing)];
      if (auto* label = dynamic_cast<Label*>(widget))
        label->SetText(std::to_string(frame % 1000 + i));
      else
        widget->SetWidth(static_cast<float>(10 + frame % 30));
    }
    FrameLoop::Advance(1 / 60.f);
  }
  state.counters["built in a frame"] = static_cast<double>(built) / frame;
  // Goes through a copy, since destroying a root changes the list. The next call then starts with
  // an empty world.
  for (SceneObject* root : std::vector(World::Roots())) DestroyNow(root);
}
BENCHMARK(ChangeWidgets)->Arg(0)->Arg(50)->Arg(2000)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
