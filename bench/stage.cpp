// What it takes to open a stage, and its share of a frame.
//   GALLIUM_NOOP=1 taskset -c 0 build/bin/bench-stage     on one core, without the work of Mesa's driver
#include <cstdio>

#include "ProcessorTime.h"
#include "battle/sim/Stage.h"
#include "battle/view/StageFactory.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Texture.h"
#include "engine/draw/Window.h"
#include "engine/io/Asset.h"
#include "engine/io/Json.h"
#include "engine/io/Resources.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Template.h"

using namespace engine;

namespace {

// The fastest of some rounds.
template <class Work>
double Milliseconds(int rounds, Work work) {
  // Disturbances only ever add time, so the smallest of the rounds comes nearest to the cost of
  // the work itself. The start value is above any real time.
  double fastest = 1e9;
  for (int round = 0; round < rounds; ++round) {
    double start = ProcessorTime();
    work();
    fastest = std::min(fastest, ProcessorTime() - start);
  }
  return fastest;
}

// Times 20 frames together, as one alone is short against the clock's disturbances, and returns
// the share of one.
double FrameCost() {
  constexpr int Frames = 20;
  return Milliseconds(5,
                      [] {
                        for (int i = 0; i < Frames; ++i) FrameLoop::Advance(1 / 60.f);
                      }) /
         Frames;
}

void Report(TextAsset* file) {
  game::Stage stage;
  double reading = Milliseconds(50, [&] { stage = game::Stage(Json::Parse(file->Text())); });
  // The cost of a frame before the stage is there. It is taken from the later figure, so that the
  // report shows the stage's own share.
  double empty = FrameCost();
  int64_t texturesBefore = Texture::BytesOnCard();
  SceneObject* built = nullptr;
  // This clock counts all threads of the process, so the figure can be larger than the one for
  // first.
  double before = ProcessorTime(CLOCK_PROCESS_CPUTIME_ID);
  // One round only, because a second would find things already loaded. The frame belongs to it, so
  // that work put off until the first drawing counts.
  double first = Milliseconds(1, [&] {
    built = game::StageFactory::BuildStage(stage, nullptr);
    FrameLoop::Advance(1 / 60.f);
  });
  double all = ProcessorTime(CLOCK_PROCESS_CPUTIME_ID) - before;
  double megabytes = static_cast<double>(Texture::BytesOnCard() - texturesBefore) * 1e-6;
  double frame = FrameCost();
  int drawCalls = DrawList::Get().Statistics().DrawCalls;
  // Each round also destroys the stage of the round before, and that time is included.
  double again = Milliseconds(10, [&] {
    DestroyNow(built);
    built = game::StageFactory::BuildStage(stage, nullptr);
    FrameLoop::Advance(1 / 60.f);
  });
  // The next file measures its empty frame first, so nothing of this stage may be left.
  DestroyNow(built);
  std::printf(
      "%-14s read %.3f ms, opened %.0f ms (%.0f on all cores), again %.1f ms; a frame %.3f ms, %d draw "
      "calls; %.0f MB\n",
      stage.Name.c_str(), reading, first, all, again, frame - empty, drawCalls, megabytes);
}

}  // namespace

int main() {
  Window::Open({"Stages", 1920, 1080, true});
  Window::Start();
  Instantiate("battle/ParallaxCameras");
  for (TextAsset* file : Resources::FindAll<TextAsset>("Stages")) Report(file);
}
