// Hooks, routines and repetitions that do anything at any moment: whatever happens, each component lives by
// the rules.
#include "engine/core/Random.h"
#include "engine/scene/Battle.h"
#include "engine/scene/Template.h"
#include "engine/testing/EngineTest.h"

namespace engine {

namespace {

Random* chaos;
// How many calls of DoAnything are open inside each other. Since hooks call it and it causes
// hooks, this is what bounds the recursion.
int depth = 0;
// Components whose OnCreate ran but whose OnDestroy did not yet. It limits growth and has to be
// back at 0 after each seed.
int living = 0;

void DoAnything();

class Anarchist : public Component {
 public:
  bool IsCreated = false, IsSwitchedOn = false, IsStarted = false, IsOver = false;

  void OnCreate() override {
    EXPECT_FALSE(IsCreated);
    IsCreated = true;
    ++living;
    DoAnything();
  }
  void OnEnable() override {
    EXPECT_TRUE(IsCreated && !IsSwitchedOn && !IsOver);
    // Each hook notes its new state before it does anything, because the action may switch or end
    // this very component and so run its next hook inside this one.
    IsSwitchedOn = true;
    DoAnything();
  }
  void OnStart() override {
    EXPECT_FALSE(IsStarted);
    IsStarted = true;
    CheckFrameHook();
  }
  void OnFixedStep() override { CheckFrameHook(); }
  void OnUpdate() override { CheckFrameHook(); }
  void OnLateUpdate() override { CheckFrameHook(); }
  void OnDisable() override {
    EXPECT_TRUE(IsSwitchedOn);
    IsSwitchedOn = false;
    DoAnything();
  }
  void OnDestroy() override {
    EXPECT_TRUE(IsCreated && !IsSwitchedOn && !IsOver);
    IsOver = true;
    --living;
    DoAnything();
  }

  // A repetition may come before OnStart, so unlike the frame hooks it does not ask for IsStarted.
  void Tick() {
    EXPECT_TRUE(IsSwitchedOn && IsOn());
    DoAnything();
  }
  Routine Walk(RoutineHandle other) {
    DoAnything();
    co_await NextFrame();
    DoAnything();
    // Read before the wait, since afterwards the other is over in either case. If it was over
    // already, the walk may go on without a pause, even though the action just before ended this
    // component. Only a walk that really waited must find its object active and itself alive.
    bool hasToWait = other.IsRunning();
    co_await other;
    EXPECT_TRUE(!hasToWait || (Host()->IsActive() && !IsDestroyed()));
    DoAnything();
    co_await EndOfFrame();
    DoAnything();
  }

 private:
  void CheckFrameHook() {
    EXPECT_TRUE(IsSwitchedOn && IsStarted && IsOn() && !IsDestroyed());
    EXPECT_TRUE(IsEnabled() && Host()->IsActive());
    DoAnything();
  }
};

REGISTER(Anarchist)

SceneObject* AnyObject() {
  SceneObject* object = nullptr;
  const std::vector<SceneObject*>* among = &World::Roots();
  // Takes a root, then goes down to a random child with a chance of two in three at each level.
  // The result is null only when the world has no roots.
  while (!among->empty() && (!object || chaos->Next(3))) {
    object = (*among)[chaos->Next(static_cast<int>(among->size()))];
    among = &object->Children();
  }
  return object;
}

void Change(SceneObject* object, Anarchist* component) {
  // Shared by all components, so a walk may wait for a routine of another component or for one
  // that ended long ago.
  static RoutineHandle lastRoutine;
  SceneObject* other = AnyObject();
  switch (chaos->Next(16)) {
    case 0:
      return Destroy(object);
    case 1:
      return DestroyNow(object);
    case 2:
      return object->SetActive(!object->IsActiveSelf());
    case 3:
      // An object must not be hung below its own descendant, which would close a ring. Without
      // another object it becomes a root.
      if (!other || !other->IsBelow(object)) object->SetParent(other);
      return;
    case 4:
      return object->SetParent(nullptr);
    case 5:
      object->Add<Anarchist>();
      return;
    case 6:
      return object->SetSiblingIndex(chaos->Next(5));
    case 7:
      // A copy brings its whole tree along, so growth stops at 100 living components. Trees with a
      // battle in them are not copied.
      if (living < 100 && !object->FindInTree<Battle>(Include::Inactive)) Instantiate(object, other);
      return;
    case 8:
      if (chaos->Next(10) == 0) World::LoadScene("Next");
      return;
    // 9 to 15, seven cases of sixteen, go on to the component.
    default:
      break;
  }
  if (!component) return;
  switch (chaos->Next(7)) {
    case 0:
      return Destroy(component);
    case 1:
      return DestroyNow(component);
    case 2:
    case 3:
      return component->SetEnabled(!component->IsEnabled());
    case 4:
      lastRoutine = component->StartRoutine(component->Walk(lastRoutine));
      return;
    case 5:
      return component->StopAllRoutines();
    case 6:
      return component->Repeat(Bind<&Anarchist::Tick>(component), 0, 0.03f);
  }
}

void DoAnything() {
  // Two calls of three do nothing, and at most four actions run inside each other.
  if (depth > 3 || chaos->Next(3)) return;
  ++depth;
  SceneObject* object = AnyObject();
  if (!object || (living < 100 && chaos->Next(3) == 0))
    SceneObject::Create("o", object)->Add<Anarchist>();
  else
    Change(object, object->Find<Anarchist>());
  --depth;
}

// Each seed gives another run of random choices. The loop stops at the first seed with a failure,
// and the trace names it.
TEST_F(EngineTest, NoHookCanBreakTheRules) {
  World::DeclareScene("Next", [] { SceneObject::Create("n")->Add<Anarchist>(); });
  for (uint64_t seed = 0; seed < 500 && !HasFailure(); ++seed) {
    SCOPED_TRACE(seed);
    Random random(seed);
    chaos = &random;
    for (int i = 0; i < 20; ++i) SceneObject::Create("root")->Add<Anarchist>();
    for (int i = 0; i < 3; ++i) {
      Battle::Create(seed)->IsPlaying = true;
      // The battle is asked for again on each turn, because the hooks of the unit just added may
      // have ended it.
      for (int unit = 0; unit < 10 && Battle::Current(); ++unit)
        SceneObject::Create("unit", Battle::Current()->Host())->Add<Anarchist>();
      Frames(20, 0.02f);
    }
    // At this depth DoAnything returns at once. Otherwise hooks could add new roots while the loop
    // below ends the old ones, and it might not come to an end.
    depth = 100;  // peace
    while (!World::Roots().empty()) DestroyNow(World::Roots().back());
    Frame();
    depth = 0;
    EXPECT_EQ(living, 0);
  }
}

}  // namespace

}  // namespace engine
