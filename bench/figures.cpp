// What 60 fighters cost a frame, seen and unseen, and how much memory the textures of a battle take.
//   GALLIUM_NOOP=1 taskset -c 0 build/bin/bench-figures     on one core, without the work of Mesa's driver
#include <cstdio>

#include "ProcessorTime.h"
#include "battle/sim/SkeletonRootMotion.h"
#include "battle/sim/Stage.h"
#include "battle/view/CompiledVfxFactory.h"
#include "battle/view/StageFactory.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Window.h"
#include "engine/io/Json.h"
#include "engine/io/Resources.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Template.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"

using namespace engine;

namespace {

constexpr int Count = 60;
// A battle has six kinds of fighters.
constexpr const char* Kinds[] = {"oda", "gatewarden", "slinger", "gorrum", "pepperer", "mudrunner"};

// The fastest of some rounds.
double FrameCost() {
  // A round is the mean of 60 frames. Taking the lowest of 20 leaves out rounds that something
  // else on the machine has slowed down.
  constexpr int Rounds = 20, Frames = 60;
  double fastest = 1e9;
  for (int round = 0; round < Rounds; ++round) {
    // Counts the work of all threads of the process, so a cost can be higher than the time that
    // passed.
    double start = ProcessorTime(CLOCK_PROCESS_CPUTIME_ID);
    for (int frame = 0; frame < Frames; ++frame) FrameLoop::Advance(1 / 60.f);
    fastest = std::min(fastest, (ProcessorTime(CLOCK_PROCESS_CPUTIME_ID) - start) / Frames);
  }
  return fastest;
}

void Report(const char* what) {
  // The frames have to run first: the draw calls printed below are those that the list holds after
  // them.
  double cost = FrameCost();
  std::printf("%-26s %.3f ms, %d draw calls\n", what, cost, DrawList::Get().Statistics().DrawCalls);
}

std::vector<SceneObject*> AddFighters() {
  constexpr const char* Animations[] = {"Walk_01", "Attack_01", "Attack_01", "Idle_01"};
  std::vector<SceneObject*> fighters;
  for (int i = 0; i < Count; ++i) {
    SceneObject* fighter = Instantiate(std::string("battle/figures/") + Kinds[i % std::size(Kinds)]);
    // From -9 to 8.7 along x, in three rows that lie 0.1 apart.
    fighter->SetPosition({-9 + 0.3f * static_cast<float>(i), -1.8f - 0.1f * static_cast<float>(i % 3), 0});
    fighter->Add<game::SkeletonRootMotion>();
    auto* animation = fighter->Get<SkeletonAnimation>();
    // The kind changes with each fighter, the animation with every sixth: fighter 13 is a
    // gatewarden that attacks. As Attack_01 is listed twice, 30 of the 60 attack, 18 walk and 12
    // stand idle.
    animation->Play(0, Animations[i / std::size(Kinds) % std::size(Animations)], true);
    // Shifts each fighter in time, so that those with the same animation differ in their pose.
    animation->Advance(0.037f * static_cast<float>(i));
    fighters.push_back(fighter);
  }
  return fighters;
}

// With the smaller copies for smaller windows.
double Megabytes(const std::string& atlas) {
  const Texture* texture = Resources::Find<Atlas>(atlas)->Texture();
  // Counts four bytes a pixel, and a third more for the smaller copies: 2048 x 2048 is 16.8 MB, or
  // 22.4 MB with them.
  return texture->Width() * texture->Height() * 4e-6 * (texture->MipCount() > 1 ? 4 / 3. : 1);
}

void ReportTextures() {
  double fighters = 0, stage = 0;
  for (std::string name : Kinds) fighters += Megabytes("art/battle/figures/" + name);
  double towers = Megabytes("art/battle/figures/lanternkeep") + Megabytes("art/battle/figures/mossjaw");
  double effects = Megabytes("art/battle/effects");
  // A stage can have several atlases, so all in its folder are added up.
  for (Atlas* atlas : Resources::FindAll<Atlas>("art/battle/stages/piano-pass"))
    stage += Megabytes("art/battle/stages/piano-pass/" + atlas->Name());
  std::printf(
      "textures: six kinds of fighters %.0f MB, both towers %.0f, effects %.0f, a stage %.0f; together "
      "%.0f\n",
      fighters, towers, effects, stage, fighters + towers + effects + stage);
}

}  // namespace

// Each report keeps the scene of the one before and changes one thing, so the order matters. The
// first is the cost of the empty scene, to be subtracted from the others.
int main() {
  Window::Open({"Figures", 1920, 1080, true});
  Window::Start();
  auto* camera = SceneObject::Create("Camera")->Add<Camera>();
  camera->OrthographicSize = 5.4f;
  Report("nobody");
  std::vector<SceneObject*> fighters = AddFighters();
  Report("60 fighters");
  // Moves the camera and not the fighters, which stay active and go on with their animations out
  // of sight.
  camera->Host()->SetPosition({0, 1000, 0});
  Report("60 beside the screen");
  for (SceneObject* fighter : fighters) fighter->SetActive(false);
  Report("60 switched off");
  ReportTextures();
}
