/*
 * Pins down what components may rely on: the order of hooks, when destruction takes effect, and
 * how routines, repetitions, scenes and searches behave. Recorders write each hook into one shared
 * string, and a test takes that string out after each step, so an expectation covers just the
 * calls since the last one. Nearly everything depends on when a frame passes: starts, updates and
 * delayed destruction wait for Frame, while create, enable and disable run inside the call that
 * causes them.
 */
#include "engine/testing/EngineTest.h"

namespace engine {

namespace {

// Lies outside the recorders, so that it can be read after they are destroyed. Entries look like
// "a.create " and end with a space.
std::string calls;

class Recorder : public Component {
 public:
  void OnCreate() override { Note("create"); }
  void OnEnable() override { Note("enable"); }
  void OnStart() override { Note("start"); }
  void OnUpdate() override { Note("update"); }
  void OnLateUpdate() override { Note("late"); }
  void OnDisable() override { Note("disable"); }
  void OnDestroy() override { Note("destroy"); }

 private:
  void Note(const std::string& hook) { calls += Name() + "." + hook + " "; }
};

std::string TakeCalls() {
  // Empties the string as well, so each call shows only what is new.
  return std::exchange(calls, "");
}

class SceneTest : public EngineTest {
 protected:
  // Drops what the objects of an earlier test may have written while they were cleared away.
  SceneTest() { calls.clear(); }
};

TEST_F(SceneTest, HooksRunInTheirOrder) {
  SceneObject* object = SceneObject::Create("a");
  auto* recorder = object->Add<Recorder>();
  EXPECT_EQ(TakeCalls(), "a.create a.enable ");
  Frame();
  EXPECT_EQ(TakeCalls(), "a.start a.update a.late ");
  recorder->SetEnabled(false);
  Frame();
  recorder->SetEnabled(true);
  Frame();
  // The frame spent switched off leaves no calls, and switching on again brings no second start.
  EXPECT_EQ(TakeCalls(), "a.disable a.enable a.update a.late ");
  // Destroy only marks the object. Its hooks run in the next frame, which no longer updates it.
  Destroy(object);
  EXPECT_EQ(TakeCalls(), "");
  Frame();
  EXPECT_EQ(TakeCalls(), "a.disable a.destroy ");
}

TEST_F(SceneTest, AnInactiveTreeWakesParentsFirstAndOnlyOnce) {
  SceneObject* parent = SceneObject::Create("p");
  parent->SetActive(false);
  // The child gets its recorder before the parent does, so the order seen below comes from the
  // tree and not from the order of adding.
  SceneObject::Create("c", parent)->Add<Recorder>();
  parent->Add<Recorder>();
  Frame();
  EXPECT_EQ(TakeCalls(), "");
  parent->SetActive(true);
  EXPECT_EQ(TakeCalls(), "p.create p.enable c.create c.enable ");
  Frame();
  EXPECT_EQ(TakeCalls(), "p.start c.start p.update c.update p.late c.late ");
  parent->SetActive(false);
  parent->SetActive(true);
  EXPECT_EQ(TakeCalls(), "p.disable c.disable p.enable c.enable ");
  DestroyNow(parent);
  // The whole tree is switched off before the first destroy hook runs, so such a hook finds no
  // part of it still enabled.
  EXPECT_EQ(TakeCalls(), "p.disable c.disable p.destroy c.destroy ");
}

TEST_F(SceneTest, ReferencesReadNoneFromDestroyOn) {
  SceneObject* object = SceneObject::Create("a");
  Ref<SceneObject> reference = object;
  Ref<Recorder> component = object->Add<Recorder>();
  Destroy(object);
  EXPECT_FALSE(reference);
  EXPECT_FALSE(component);
  EXPECT_EQ(component->Host(), object);  // a running handler still gets there
  EXPECT_FALSE(component->IsOn());
  EXPECT_EQ(World::FindObject("a"), nullptr);
  EXPECT_EQ(World::Find<Recorder>(), nullptr);
  Frame();
  // The frame has carried out the destruction. Until then the arrow still led to the component,
  // although the reference already read as none.
  EXPECT_THROW(component->Host(), NullReference);
}

class Rescuer : public Component {
 public:
  Ref<SceneObject> Child;
  // Runs while the parent is being ended, the last moment at which the child can leave the tree.
  void OnDisable() override { Child->SetParent(nullptr); }
};

TEST_F(SceneTest, AChildMovedOutOfADyingTreeLivesOn) {
  SceneObject* parent = SceneObject::Create("p");
  SceneObject* child = SceneObject::Create("c", parent);
  child->Add<Recorder>();
  parent->Add<Rescuer>()->Child = child;
  Frame();
  TakeCalls();
  Destroy(parent);
  Frame();
  EXPECT_EQ(World::FindObject("c"), child);
  // What the rescue itself called is left open. The next frame counts: the child is updated and
  // not started anew.
  TakeCalls();
  Frame();
  EXPECT_EQ(TakeCalls(), "c.update c.late ");
}

TEST_F(SceneTest, WhatIsTakenOutOfAClosingDialogLivesOnForItsReferences) {
  SceneObject* dialog = SceneObject::Create("dialog");
  SceneObject* card = SceneObject::Create("card", SceneObject::Create("list", dialog));
  Ref<Recorder> recorder = card->Add<Recorder>();
  // The callback belongs to the recorder, so this shows that a listener bound before the closing
  // still hears after the rescue.
  Callback<> listener = {recorder, [] { calls += "heard "; }};
  Destroy(dialog);
  EXPECT_FALSE(recorder);
  // Leaving the marked tree before the frame takes the mark off the card, and its old references
  // read as alive again.
  card->SetParent(nullptr);
  EXPECT_TRUE(recorder);
  TakeCalls();
  Frame();
  EXPECT_EQ(World::Find<Recorder>(), recorder);
  listener();
  EXPECT_EQ(TakeCalls(), "card.start card.update card.late heard ");
}

TEST_F(SceneTest, CallsFromAForeignThreadAreReported) {
  SceneObject* object = SceneObject::Create("a");
  auto* recorder = object->Add<Recorder>();
  std::vector<std::function<void()>> mistakes = {
      [&] {
        object->SetPosition({1, 0, 0});
      },
      [&] { recorder->SetEnabled(false); },
      [&] { recorder->StartRoutine([]() -> Routine { co_return; }()); },
      [&] { World::Find<Recorder>(); },
  };
  for (const auto& mistake : mistakes) {
    // One report is expected for each mistake, so this is renewed on every turn. The join keeps
    // the main thread out of the world meanwhile.
    ExpectError("a scene call from a foreign thread");
    std::thread(mistake).join();
  }
}

class Closer : public Component {
 public:
  int Value = 7, Seen = 0;
  void OnUpdate() override {
    DestroyNow(Host());
    Seen = Value;  // its memory must still be there
    // An object born during the updates gets create and enable at once, but its start and first
    // update wait for the next frame.
    SceneObject::Create("next")->Add<Recorder>();
  }
};

TEST_F(SceneTest, AHookMayEndItsOwnObjectAndAddOthers) {
  SceneObject::Create("a")->Add<Closer>();
  Frame();
  EXPECT_EQ(TakeCalls(), "next.create next.enable ");
  Frame();
  EXPECT_EQ(TakeCalls(), "next.start next.update next.late ");
}

TEST_F(SceneTest, MovingKeepsThePlacementAsked) {
  SceneObject* parent = SceneObject::Create("p");
  parent->SetPosition({10, 0, 0});
  parent->SetLocalScale({2, 2, 0});
  parent->SetLocalEuler({0, 0, 90});
  SceneObject* child = SceneObject::Create("c");
  child->SetPosition({5, 1, 0});
  child->SetParent(parent);
  EXPECT_TRUE(Approximately(child->Position(), {5, 1, 0}));
  // From the parent at (10, 0) the child lies at (-5, 1). Turned back by 90 degrees that is (1,
  // 5), and halved (0.5, 2.5). The parent's depth scale of 0 must not lead to a division by zero.
  EXPECT_TRUE(Approximately(child->LocalPosition(), {0.5f, 2.5f, 0}));
  EXPECT_TRUE(Approximately(child->WorldScale(), {1, 1, 0}));
  // Keeps the local numbers instead of the place, so the child jumps to (0.5, 2.5) in the world.
  child->SetParent(nullptr, Keep::LocalPlacement);
  EXPECT_TRUE(Approximately(child->Position(), {0.5f, 2.5f, 0}));
}

class Faulty : public Component {
 public:
  void OnUpdate() override { throw InvalidOperation("no ammunition"); }
};

TEST_F(SceneTest, AFailingHookIsNamedAndTheOthersRun) {
  SceneObject::Create("cannon")->Add<Faulty>();
  SceneObject::Create("a")->Add<Recorder>();
  TakeCalls();
  // The report begins with the name of the object whose hook failed, and the recorder behind it
  // still gets its whole frame.
  ExpectError("in cannon (");
  Frame();
  EXPECT_EQ(TakeCalls(), "a.start a.update a.late ");
}

class Routines : public Component {
 public:
  // Small letters mark a beginning, capitals an end, and "!" an exception that came from the inner
  // routine.
  std::string Log;
  Routine Inner(bool fails) {
    Log += "i";
    co_await NextFrame();
    if (fails) throw InvalidOperation("inner");
    Log += "I";
  }
  Routine Outer(bool fails) {
    Log += "o";
    try {
      co_await Inner(fails);
    } catch (const InvalidOperation&) {
      Log += "!";
    }
    co_await Seconds(0.1f);
    Log += "O";
  }
};

TEST_F(SceneTest, RoutinesWaitForEachOtherAndEndWithTheirObject) {
  auto* routines = SceneObject::Create("r")->Add<Routines>();
  RoutineHandle handle = routines->StartRoutine(routines->Outer(true));
  // StartRoutine runs the routine up to its first real wait, and awaiting Inner starts that at
  // once too.
  EXPECT_EQ(routines->Log, "oi");
  Frame();
  EXPECT_EQ(routines->Log, "oi!");
  Frames(5);
  EXPECT_EQ(routines->Log, "oi!");
  EXPECT_TRUE(RunUntil([&] { return !handle.IsRunning(); }, 3));
  EXPECT_EQ(routines->Log, "oi!O");
  handle = routines->StartRoutine(routines->Outer(false));
  routines->SetEnabled(false);
  Frame();
  // Switching off the component does not stop its routines: Inner still gets to its end. Only the
  // inactive object ends them, and a routine started on it is not running from the outset.
  EXPECT_EQ(routines->Log, "oi!OoiI");
  routines->Host()->SetActive(false);
  EXPECT_FALSE(handle.IsRunning());
  EXPECT_FALSE(routines->StartRoutine(routines->Outer(false)).IsRunning());
}

class Ticker : public Component {
 public:
  int FixedSteps = 0, Repeats = 0;
  void OnFixedStep() override { ++FixedSteps; }
  void Tick() { ++Repeats; }
};

TEST_F(SceneTest, GameTimeStandsStillAtScaleZero) {
  auto* ticker = SceneObject::Create("t")->Add<Ticker>();
  ticker->Repeat(Bind<&Ticker::Tick>(ticker), 0.1f, 0.05f);
  Frames(10, 0.025f);
  EXPECT_EQ(ticker->FixedSteps, 12);
  // The ten frames make 0.25 seconds. Repetitions fall due at 0.1, 0.15, 0.2 and 0.25, which makes
  // four.
  EXPECT_EQ(ticker->Repeats, 4);
  Clock::SetTimeScale(0);
  Frames(10, 0.025f);
  EXPECT_EQ(ticker->FixedSteps, 12);
  EXPECT_EQ(ticker->Repeats, 4);
  Clock::SetTimeScale(1);
  // Switching off ends the repetitions for good, and switching on does not bring them back.
  ticker->SetEnabled(false);
  ticker->SetEnabled(true);
  Frames(10, 0.025f);
  EXPECT_EQ(ticker->Repeats, 4);  // it was switched off
}

TEST_F(SceneTest, LoadingASceneEndsTheOldOneButForWhatIsKept) {
  World::DeclareScene("MainScene", [] { SceneObject::Create("lobby"); });
  World::DeclareScene("ReloadScene", [] { SceneObject::Create("splash"); });
  World::LoadScene(0);
  // Asked for a child, but its root is kept with it: "managers/child" is found by its full path
  // after the load.
  World::KeepAcrossScenes(SceneObject::Create("child", SceneObject::Create("managers")));
  Pin<AsyncOperation> load = World::LoadSceneAsync("ReloadScene");
  // The old scene lives on until the next frame carries out the load.
  EXPECT_TRUE(World::FindObject("lobby"));
  Frame();
  EXPECT_TRUE(load->IsDone());
  EXPECT_FALSE(World::FindObject("lobby"));
  EXPECT_TRUE(World::FindObject("managers/child"));
  EXPECT_TRUE(World::FindObject("splash"));
  EXPECT_THROW(World::LoadScene("Nowhere"), EngineException);
}

TEST_F(SceneTest, SearchesAreInOrderAndSeeOnlyWhatIsActive) {
  SceneObject* first = SceneObject::Create("first");
  Component* recorder = first->Add<Recorder>();
  Component* ticker = SceneObject::Create("second", first)->Add<Ticker>();
  // Parents come before their children, here the recorder before the ticker.
  EXPECT_EQ(World::FindAll<Component>(), (std::vector{recorder, ticker}));
  EXPECT_EQ(World::Find<Ticker>(), ticker);
  Component* late = SceneObject::Create("third")->Add<Ticker>();
  first->SetActive(false);
  EXPECT_EQ(World::FindAll<Component>(), std::vector{late});
  EXPECT_EQ(World::Find<Ticker>(), late);
  EXPECT_EQ(first->FindInTree<Ticker>(), nullptr);
  EXPECT_EQ(first->FindInTree<Ticker>(Include::Inactive), ticker);
  // The search upwards finds the recorder although its object is inactive.
  EXPECT_EQ(ticker->Host()->FindInParents<Recorder>(), recorder);
}

}  // namespace

}  // namespace engine
