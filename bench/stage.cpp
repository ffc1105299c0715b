// What it takes to open a stage, and its share of a frame.
//   GALLIUM_NOOP=1 taskset -c 0 build/bin/bench-stage     on one core, without the work of Mesa's driver
#include <chrono>
#include <cstdio>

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

// The fastest of some rounds, in milliseconds.
template <class Work>
double Milliseconds(int rounds, Work work) {
  double fastest = 1e9;
  for (int round = 0; round < rounds; ++round) {
    auto start = std::chrono::steady_clock::now();
    work();
    std::chrono::duration<double, std::milli> passed = std::chrono::steady_clock::now() - start;
    fastest = std::min(fastest, passed.count());
  }
  return fastest;
}

double FrameCost() {
  constexpr int Frames = 60;
  return Milliseconds(20, [] {
           for (int i = 0; i < Frames; ++i) FrameLoop::Advance(1 / 60.f);
         }) /
         Frames;
}

void Report(TextAsset* file) {
  game::Stage stage;
  double reading = Milliseconds(50, [&] { stage = game::Stage(Json::Parse(file->Text())); });
  double empty = FrameCost();
  int64_t texturesBefore = Texture::BytesOnCard();
  SceneObject* built = nullptr;
  double first = Milliseconds(1, [&] {
    built = game::StageFactory::BuildStage(stage, nullptr);
    FrameLoop::Advance(1 / 60.f);
  });
  double megabytes = static_cast<double>(Texture::BytesOnCard() - texturesBefore) * 1e-6;
  double frame = FrameCost();
  int drawCalls = DrawList::Get().Statistics().DrawCalls;
  double again = Milliseconds(10, [&] {
    DestroyNow(built);
    built = game::StageFactory::BuildStage(stage, nullptr);
    FrameLoop::Advance(1 / 60.f);
  });
  DestroyNow(built);
  std::printf("%-14s read %.3f ms, opened %.0f ms, again %.1f ms; a frame %.3f ms, %d draw calls; %.0f MB\n",
              stage.Name.c_str(), reading, first, again, frame - empty, drawCalls, megabytes);
}

}  // namespace

int main() {
  Window::Open({"Stages", 1920, 1080, true});
  Window::Start();
  Instantiate("battle/ParallaxCameras");
  for (TextAsset* file : Resources::FindAll<TextAsset>("Stages")) Report(file);
}
