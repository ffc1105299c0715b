// Hooks, routines and repetitions that pull the ground from under their callers.
#include "engine/scene/Template.h"
#include "engine/testing/EngineTest.h"

namespace engine {

namespace {

// Writes a letter for each hook and then runs what the test has put there: s for start, d for
// disable, D for destroy.
class Hooked : public Component {
 public:
  std::string Log;
  std::function<void()> Disabled, Destroyed, Started;

  void OnStart() override { Run("s", Started); }
  void OnDisable() override { Run("d", Disabled); }
  void OnDestroy() override { Run("D", Destroyed); }

 private:
  void Run(const char* name, const std::function<void()>& hook) {
    // The letter comes before the hook, so that what the hook causes is logged behind it.
    Log += name;
    if (hook) hook();
  }
};

class HostileHooksTest : public EngineTest {};

TEST_F(HostileHooksTest, EndingTwiceFromInsideRunsEachHookOnce) {
  for (bool isWholeObject : {true, false}) {
    for (auto hook : {&Hooked::Disabled, &Hooked::Destroyed}) {
      SceneObject* object = SceneObject::Create("a");
      // Pins, because the logs are read after the components have ended.
      Pin<Hooked> first = object->Add<Hooked>();
      Pin<Hooked> second = SceneObject::Create("b", object)->Add<Hooked>();
      // The same hostile hook is tried on the whole object and on its first component alone. In
      // the second case the child goes on living and its log stays empty.
      Object* ended = isWholeObject ? static_cast<Object*>(object) : first.Get();
      (*first).*hook = [=] { DestroyNow(ended); };
      DestroyNow(ended);
      EXPECT_EQ(first->Log, "dD");
      EXPECT_EQ(second->Log, isWholeObject ? "dD" : "");
      DestroyNow(object);
      first->Disabled = first->Destroyed = nullptr;
    }
  }
}

TEST_F(HostileHooksTest, ADyingComponentCannotBeSwitchedOnAgain) {
  Pin<Hooked> hooked = SceneObject::Create("a")->Add<Hooked>();
  // OnDisable has run by now, so the component is off when this hook tries to switch it on. A
  // success would show in IsOn.
  hooked->Destroyed = [&] {
    hooked->SetEnabled(false);
    hooked->SetEnabled(true);
  };
  DestroyNow(hooked.Get());
  EXPECT_EQ(hooked->Log, "dD");
  EXPECT_FALSE(hooked->IsOn());
}

TEST_F(HostileHooksTest, AStartHookMaySwitchOffOrEndThoseWhoseTurnComes) {
  Pin<Hooked> first = SceneObject::Create("a")->Add<Hooked>();
  Pin<Hooked> second = SceneObject::Create("b")->Add<Hooked>();
  Pin<Hooked> third = SceneObject::Create("c")->Add<Hooked>();
  // All three wait for their start in the same frame, and the first one's turn comes first. The
  // second loses its turn by going off and on, and starts a frame later: "d", then "ds". The third
  // ends without a start.
  first->Started = [&] {
    second->SetEnabled(false);
    second->SetEnabled(true);
    DestroyNow(third->Host());
  };
  Frame();
  EXPECT_EQ(first->Log + " " + second->Log + " " + third->Log, "s d dD");
  Frame();
  EXPECT_EQ(second->Log, "ds");
}

class Repeater : public Component {
 public:
  int First = 0, Second = 0;
  void OnCreate() override {
    Repeat(Bind<&Repeater::CountFirst>(this), 0.01f, 0.01f);
    Repeat(Bind<&Repeater::CountSecond>(this), 0.01f, 0.01f);
  }
  void CountFirst() {
    // Both repetitions fall due in the same frame with this one first, so a cancelled CountSecond
    // must not run even in the current round.
    if (++First == 3) CancelRepeat(Bind<&Repeater::CountSecond>(this));
  }
  void CountSecond() { ++Second; }
};

TEST_F(HostileHooksTest, RepetitionsBeginInTheCreatedHookAndEndAtOnce) {
  auto* repeater = SceneObject::Create("r")->Add<Repeater>();
  // A little longer than the period of 0.01, so that each frame holds one repetition. Frame 3
  // brings First to 3 and cancels the other before its turn: after four frames First is 4 and
  // Second 2.
  Frame(0.0101f);
  EXPECT_EQ(repeater->Second, 1);
  Frames(3, 0.0101f);
  EXPECT_EQ(repeater->First, 4);
  EXPECT_EQ(repeater->Second, 2);
}

class FailingWait : public Wait {
 public:
  // The exception has to come out at the co_await of the waiting routine, where Catch takes it.
  bool KeepWaiting() override { throw InvalidOperation("the wait failed"); }
};

class Walker : public Component {
 public:
  std::string Log;
  Routine Walk() {
    co_await Seconds(10);
    Log += "walked ";
  }
  Routine Follow(RoutineHandle other) {
    co_await other;
    Log += "followed ";
  }
  Routine WaitForNothing() {
    // An empty pin and an empty routine are both waits for nothing: the routine goes on instead of
    // failing.
    co_await Pin<Wait>();
    co_await Routine();
    Log += "waited ";
  }
  // As a paused script does: it gives its last wait again and again.
  template <class Over>
  Routine Insist(Over over) {
    // The limit lets the test end with a failure, not hang, should a wait that is over resume at
    // once within the same frame.
    while (Log.size() < 1000) {
      Log += '.';
      co_await over;
    }
  }
  Routine Catch() {
    try {
      co_await Make<FailingWait>();
    } catch (const InvalidOperation&) {
      Log += "caught ";
    }
  }
};

TEST_F(HostileHooksTest, RoutinesThatEndTogetherDoNotResumeEachOther) {
  auto* walker = SceneObject::Create("w")->Add<Walker>();
  Pin<Walker> pinned = walker;
  // Follow waits for the handle of Walk, and both belong to the same component. When they are
  // ended together, the end of Walk must not count as its completion, or "followed " would be
  // logged.
  auto startBoth = [&] { walker->StartRoutine(walker->Follow(walker->StartRoutine(walker->Walk()))); };
  startBoth();
  walker->StopAllRoutines();
  startBoth();
  walker->Host()->SetActive(false);
  // The object has to be active again, since the next pair could not run on an inactive one.
  walker->Host()->SetActive(true);
  startBoth();
  DestroyNow(walker->Host());
  EXPECT_EQ(pinned->Log, "");
}

TEST_F(HostileHooksTest, WaitsMayBeNoneOrFail) {
  auto* walker = SceneObject::Create("w")->Add<Walker>();
  walker->StartRoutine(walker->WaitForNothing());
  Frames(2);
  walker->StartRoutine(walker->Catch());
  Frame();
  EXPECT_EQ(walker->Log, "waited caught ");
  // Waiting for an empty routine is allowed, starting one is not.
  EXPECT_THROW(walker->StartRoutine(Routine()), NullReference);
}

TEST_F(HostileHooksTest, WaitingForWhatIsOverLeavesTheFrame) {
  auto* walker = SceneObject::Create("w")->Add<Walker>();
  Routine over = walker->WaitForNothing();
  RoutineHandle handle = walker->StartRoutine(over);
  // Enough frames for the routine to end, so that both the routine and its handle now stand for
  // something that is over.
  Frames(2);
  for (bool byHandle : {true, false}) {
    walker->Log = "";
    walker->StartRoutine(byHandle ? walker->Insist(handle) : walker->Insist(over));
    Frames(10);
    // Ten frames must give at least one dot each, so the routine is not stuck. At most 22 means
    // that it leaves the frame after a turn or two.
    EXPECT_GE(walker->Log.size(), 10u);
    EXPECT_LE(walker->Log.size(), 22u);
    walker->StopAllRoutines();
  }
}

TEST_F(HostileHooksTest, AFailedSceneLoadEnds) {
  EXPECT_THROW(World::LoadSceneAsync("Nowhere"), EngineException);
  World::DeclareScene("Broken", [] { throw InvalidOperation("broken"); });
  // An unknown name throws at the call, but a scene that fails while it is built does so in the
  // next frame. Its error goes to the console, and the operation still counts as done.
  Pin<AsyncOperation> load = World::LoadSceneAsync("Broken");
  ExpectError("broken");
  Frame();
  EXPECT_TRUE(load->IsDone());
}

}  // namespace

}  // namespace engine
