/*
 * Measures what a tick costs part by part: an empty frame, state machines, bone matrices, walking
 * skeletons, these together, and at last a battle that is simulated but not shown. The benchmarks
 * with a scene share one world, so each clears it, builds its objects with the Add functions and
 * only then enters the timed loop. The two matrix benchmarks need no scene and show what the
 * arithmetic alone costs.
 */
#include <benchmark/benchmark.h>

#include "engine/core/Clock.h"
#include "engine/fsm/Machine.h"
#include "engine/fsm/StockActions.h"
#include "engine/io/Json.h"
#include "engine/scene/Battle.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/World.h"
#include "engine/skeleton/BoneFollower.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"

// A battle of 64 units: each with a logic, a targeting and an animation machine and a skeleton of 20 bones.
namespace {

using namespace engine;

constexpr int Units = 64;
constexpr int Bones = 20;
constexpr float Tick = 1 / 60.f;

void ClearScene() {
  // Walks over a copy, because destroying a root takes it out of the world's own list.
  for (SceneObject* root : std::vector(World::Roots())) DestroyNow(root);
  FrameLoop::Advance(Tick);
}

// A chain of arms and legs, all of which turn in the walk.
SkeletonData* MakeWalker() {
  Json bones = Json::NewList(), walk = Json::NewObject();
  for (int i = 0; i < Bones; ++i) {
    std::string name = "bone" + std::to_string(i);
    Json bone = Json::NewObject({{"name", name}, {"x", 0.3f}, {"rotation", i * 17 % 90}});
    // The parents form a binary tree: bones 1 and 2 hang on bone 0, bone 7 on bone 3. A parent has
    // a lower number than its children and so comes before them in the list.
    if (i > 0) bone.Set("parent", "bone" + std::to_string((i - 1) / 2));
    bones.Add(bone);
    Json keys = Json::NewList();
    // Five keys, a quarter of a second apart, swing between -20 and 20 degrees. The first and the
    // last are equal, so that the loop closes without a jump.
    for (int key = 0; key <= 4; ++key) keys.Add(Json::NewList({key * 0.25f, key % 2 ? 20 : -20}));
    walk.Set(name, Json::NewObject({{"rotate", keys}}));
  }
  // Only the root also moves, by 2 within the second of the walk. This has to follow the loop,
  // which makes the entry of bone0.
  walk["bone0"].Set("translate", Json::NewList({Json::NewList({0, 0, 0}), Json::NewList({1, 2, 0})}));
  Json animations = Json::NewObject({{"Walk_01", Json::NewObject({{"bones", walk}})}});
  return SkeletonData::Read("walker",
                            Json::NewObject({{"bones", bones}, {"animations", animations}}).Write());
}

void AddSkeletons() {
  // Read once and shared by all units, also when the benchmark library enters a benchmark several
  // times.
  static SkeletonData* data = MakeWalker();
  for (int i = 0; i < Units; ++i) {
    SceneObject* unit = SceneObject::Create("unit");
    unit->Add<SkeletonRenderer>()->Data = data;
    auto* animation = unit->Add<SkeletonAnimation>();
    animation->Play(0, "Walk_01", true);
    // Each unit starts 0.01 seconds further into the walk than the one before, so that they are
    // not all in the same pose.
    animation->Advance(0.01f * static_cast<float>(i));
  }
}

// Three machines for each unit, 192 in all. Work has no action of its own and leads back to Idle
// when it finishes, so that Go can be sent again and again.
void AddMachines() {
  for (int i = 0; i < Units * 3; ++i) {
    auto* machine = SceneObject::Create("machine")->Add<fsm::Machine>();
    machine->AddState("Idle").On("Go", "Work").Add<fsm::Action>();
    machine->AddState("Work").OnFinished("Idle");
  }
}

// Only the components' frame calls: what is left when there is nothing to do.
void EmptyFrame(benchmark::State& state) {
  ClearScene();
  for (auto _ : state) FrameLoop::Advance(Tick);
}
BENCHMARK(EmptyFrame)->Unit(benchmark::kMicrosecond);

void IdleMachines(benchmark::State& state) {
  ClearScene();
  AddMachines();
  // Three frames outside the measurement, so that the start of the new machines does not count.
  for (int i = 0; i < 3; ++i) FrameLoop::Advance(Tick);
  for (auto _ : state) FrameLoop::Advance(Tick);
}
BENCHMARK(IdleMachines)->Unit(benchmark::kMicrosecond);

// No frame runs in the loop: the time is that of 192 calls of Send, with what they do before they
// return.
void EventsToAllMachines(benchmark::State& state) {
  ClearScene();
  AddMachines();
  std::vector<fsm::Machine*> machines = World::FindAll<fsm::Machine>();
  for (auto _ : state)
    for (fsm::Machine* machine : machines) machine->Send("Go");
}
BENCHMARK(EventsToAllMachines)->Unit(benchmark::kMicrosecond);

// What the skeletons are measured against: each bone's matrix times its parent's.
void BareMatrices(benchmark::State& state) {
  // All skeletons lie in one list, 20 bones after each other, and -1 marks a root. Bone 47 is the
  // seventh after root 40, so its parent is 40 + (7 - 1) / 2 = 43. Since parents come first, one
  // pass finds each parent's World already done.
  struct Bone {
    BonePlace Local, World;
    int Parent;
  };
  std::vector<Bone> bones(Units * Bones);
  for (int i = 0; i < Units * Bones; ++i)
    bones[i].Parent = i % Bones ? i - i % Bones + (i % Bones - 1) / 2 : -1;
  for (auto _ : state) {
    for (Bone& bone : bones) {
      if (bone.Parent < 0) {
        bone.World = bone.Local;
        continue;
      }
      const BonePlace& parent = bones[bone.Parent].World;
      bone.World = {parent.AxisX * bone.Local.AxisX.x + parent.AxisY * bone.Local.AxisX.y,
                    parent.AxisX * bone.Local.AxisY.x + parent.AxisY * bone.Local.AxisY.y,
                    parent.Apply(bone.Local.Origin)};
    }
    // Keeps the compiler from dropping matrices that nobody reads.
    benchmark::DoNotOptimize(bones.data());
    benchmark::ClobberMemory();
  }
}
BENCHMARK(BareMatrices)->Unit(benchmark::kMicrosecond);

// Bare matrices made from angles, as any animation has to.
void BareMatricesFromAngles(benchmark::State& state) {
  struct Bone {
    float X = 1, Y = 0, Rotation = 30;
    BonePlace World;
    int Parent;
  };
  std::vector<Bone> bones(Units * Bones);
  for (int i = 0; i < Units * Bones; ++i)
    bones[i].Parent = i % Bones ? i - i % Bones + (i % Bones - 1) / 2 : -1;
  // The parent of the roots, which spares the loop a case of its own for them.
  const BonePlace whole;
  for (auto _ : state) {
    for (Bone& bone : bones) {
      const BonePlace& parent = bone.Parent < 0 ? whole : bones[bone.Parent].World;
      float angle = glm::radians(bone.Rotation), sine = std::sin(angle), cosine = std::cos(angle);
      // The bone's axes are (cosine, sine) and (-sine, cosine) in the parent's axes: at 30 degrees
      // the first is 0.87 of the parent's X and 0.5 of its Y.
      bone.World = {parent.AxisX * cosine + parent.AxisY * sine, parent.AxisY * cosine - parent.AxisX * sine,
                    parent.Apply({bone.X, bone.Y})};
    }
    benchmark::DoNotOptimize(bones.data());
    benchmark::ClobberMemory();
  }
}
BENCHMARK(BareMatricesFromAngles)->Unit(benchmark::kMicrosecond);

void WalkingSkeletons(benchmark::State& state) {
  ClearScene();
  AddSkeletons();
  std::vector<SkeletonAnimation*> all = World::FindAll<SkeletonAnimation>();
  for (auto _ : state)
    for (SkeletonAnimation* animation : all) {
      // Advances the animations directly, without a frame around them, and reads the places of the
      // bones, so that the result is used.
      animation->Advance(Tick);
      benchmark::DoNotOptimize(animation->Skeleton()->Places().data());
    }
}
BENCHMARK(WalkingSkeletons)->Unit(benchmark::kMicrosecond);

void WholeTick(benchmark::State& state) {
  ClearScene();
  AddMachines();
  AddSkeletons();
  for (int i = 0; i < 3; ++i) FrameLoop::Advance(Tick);
  for (auto _ : state) FrameLoop::Advance(Tick);
}
BENCHMARK(WholeTick)->Unit(benchmark::kMicrosecond);

// Walks for a while, strikes, and shakes who is next to it.
class Walk : public fsm::Action {
 public:
  // The sign is the direction along x. Walk needs a SkeletonAnimation on its owner, so it belongs
  // to the unit's own machine and not to those on its child objects.
  float Speed = 1;
  void OnEnter() override { Owner()->Get<SkeletonAnimation>()->Play(0, "Walk_01", true); }
  void OnUpdate() override { Owner()->Move({Speed * Clock::FrameTime(), 0, 0}); }
};

void AddFighter(int number, SceneObject* field) {
  static SkeletonData* data = MakeWalker();
  SceneObject* unit = SceneObject::Create("fighter", field);
  unit->Add<SkeletonRenderer>()->Data = data;
  unit->Add<SkeletonAnimation>();
  for (const char* bone : {"bone0", "bone7"}) {  // a shadow, and a bar over its head
    auto* follower = SceneObject::Create("follower", unit)->Add<BoneFollower>();
    follower->Renderer = unit->Get<SkeletonRenderer>();
    follower->Bone = bone;
  }
  for (const char* part : {"targeting", "animation"}) {
    auto* machine = SceneObject::Create(part, unit)->Add<fsm::Machine>();
    machine->AddState("Idle").On("Go", "Work").Add<fsm::Action>();
    machine->AddState("Work").OnFinished("Idle");
  }
  auto* brain = unit->Add<fsm::Machine>();
  brain->AddState("March").On("Arrived", "Strike").Add<Walk>()->Speed = number % 2 ? 1.f : -1.f;
  auto* wait = brain->FindState("March")->Add<fsm::Wait>();
  // From 0.5 to 1.1 seconds, so that the fighters do not all change their state in the same step.
  // The wait is what ends the march, as Walk sends no event.
  wait->Time = 0.5f + 0.1f * static_cast<float>(number % 7);
  wait->FinishEvent = "Arrived";
  // Strike is only a wait of 0.3 seconds. Then March is entered again, which starts the walk
  // animation anew.
  brain->AddState("Strike").OnFinished("March").Add<fsm::Wait>()->Time = 0.3f;
}

// Without showing anything.
void BattleOf60(benchmark::State& state) {
  ClearScene();
  Battle* battle = Battle::Create(1);
  for (int i = 0; i < 60; ++i) AddFighter(i, battle->Host());
  for (auto _ : state) battle->Step();
  // The library divides the battle's time by the seconds measured: 30 seconds of battle in half a
  // second gives 60.
  state.counters["times real time"] = benchmark::Counter(Battle::Time(), benchmark::Counter::kIsRate);
}
BENCHMARK(BattleOf60)->Unit(benchmark::kMicrosecond);

}  // namespace

BENCHMARK_MAIN();
