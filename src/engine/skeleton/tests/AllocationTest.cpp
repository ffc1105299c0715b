/*
 * Counts the allocations of the whole program by replacing the global operator new, and checks
 * that sixty frames with ten animated units and running state machines need none.
 */
#include <cstdlib>

#include "engine/fsm/Machine.h"
#include "engine/fsm/StockActions.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "engine/testing/EngineTest.h"

namespace {
std::atomic<int> allocations = 0;
}

// Where both were inlined, g++ would see memory of malloc() given back by another function.
[[gnu::noinline]] void* operator new(size_t size, const std::nothrow_t&) noexcept {
  ++allocations;
  return std::malloc(size);
}
[[gnu::noinline]] void* operator new(size_t size) {
  // Goes through the form above, so that an allocation is counted once whichever of the two is
  // called.
  if (void* memory = operator new(size, std::nothrow)) return memory;
  throw std::bad_alloc();
}
[[gnu::noinline]] void operator delete(void* memory) noexcept {
  std::free(memory);
}
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept {
  std::free(memory);
}

namespace engine {
namespace {

struct AllocationTest : EngineTest {};

TEST_F(AllocationTest, ABattleAllocatesNothingWhileNoStateChanges) {
  Ref<SkeletonData> data = SkeletonData::Read("Soldier", R"({
    "bones": [{ "name": "root" }],
    "animations": { "Walk_01": {
      "bones": { "root": { "translate": [[0, 0, 0], [0.1, 2, 0]] } }, "events": [[0.05, "Step"]] } } })");
  int steps = 0;
  for (int i = 0; i < 10; ++i) {
    SceneObject* unit = SceneObject::Create("Soldier");
    unit->Add<SkeletonRenderer>()->Data = data;
    auto* animation = unit->Add<SkeletonAnimation>();
    animation->Play(0, "Walk_01", true);
    animation->OnEvent += {Nobody, [&](const SkeletonEvent&) { ++steps; }};
    auto* brain = unit->Add<fsm::Machine>();
    // The wait is far longer than the frames below, so the machine stays in this state.
    brain->AddState("Walk").OnFinished("Walk").Add<fsm::Wait>()->Time = 1000;
    auto* compare = brain->FindState("Walk")->Add<fsm::CompareFloats>();
    compare->EveryFrame = true;
    compare->Equal = "AN EVENT THAT NO STATE WAITS FOR";
  }
  // The first frames may allocate, as they still build what is kept afterwards; counting starts
  // behind them.
  Frames(3);
  int before = allocations;
  Frames(60);
  EXPECT_EQ(allocations - before, 0);
  // Shows that the animations really ran and told their events, so the zero above means something.
  EXPECT_GT(steps, 50);
  DestroyNow(data);
}

}  // namespace
}  // namespace engine
