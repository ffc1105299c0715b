/*
 * Checks who is called by an event, in which order, and what happens when handlers or their owners
 * go away. Doors log a letter for each call, so one string shows order and number at once. Destroy
 * leaves an object reachable until Frame ends the frame, while DestroyNow doesn't wait, and the
 * tests on lifetime rest on this difference.
 */
#include "engine/core/Event.h"
#include "engine/testing/EngineTest.h"

namespace engine {

namespace {

class Door : public Object {
 public:
  Event<> OnOpen;
  std::string Log;

  void Creak() { Log += "c"; }
  // Changes the event in the middle of its own call: one Creak goes and another joins.
  void Slam() {
    Log += "s";
    OnOpen.Remove(Bind<&Door::Creak>(this));
    OnOpen += Bind<&Door::Creak>(this);
  }
};

class EventTest : public EngineTest {
 protected:
  ~EventTest() override { DestroyNow(Subject); }
  Door* Subject = new Door;
};

TEST_F(EventTest, ACallGoesToTheHandlersPresentWhenItBegan) {
  Subject->OnOpen += Bind<&Door::Slam>(Subject);
  Subject->OnOpen += Bind<&Door::Creak>(Subject);
  Subject->OnOpen.AddInFront(Bind<&Door::Creak>(Subject));
  Subject->OnOpen();
  EXPECT_EQ(Subject->Log, "csc");  // one was removed meanwhile, and one added
  // Set drops all the others, so removing Slam below finds nothing and does no harm.
  Subject->OnOpen.Set(Bind<&Door::Creak>(Subject));
  Subject->OnOpen();
  EXPECT_EQ(Subject->Log, "cscc");
  Subject->OnOpen.Remove(Bind<&Door::Slam>(Subject));
  Subject->OnOpen.Remove(Bind<&Door::Creak>(Subject));
  EXPECT_FALSE(Subject->OnOpen);
}

int Negate(int value) {
  return -value;
}

TEST_F(EventTest, TheLastResultCounts) {
  Event<int(int)> event;
  // Without handlers the result is a value-initialized int.
  EXPECT_EQ(event(3), 0);
  auto twice = Callback<int(int)>([](int value) { return 2 * value; });
  event += twice;
  event += [](int value) { return value + 1; };
  EXPECT_EQ(event(3), 4);
  // The order is now twice, plus one, twice. Were the first one removed, the result would be 6
  // instead of 4.
  event += twice;
  event -= twice;  // the last of the equal ones
  EXPECT_EQ(event(3), 4);
  event += &Negate;
  event -= &Negate;
  EXPECT_EQ(event(3), 4);
}

TEST_F(EventTest, ACallbackTellsWhereItLeads) {
  Subject->SetName("Gate");
  Callback<> callback = Bind<&Door::Creak>(Subject);
  EXPECT_EQ(callback.FunctionName(), "Creak");
  EXPECT_TRUE(callback.ClassName().ends_with("Door"));
  EXPECT_TRUE(callback.TargetText().starts_with("Gate ("));
  EXPECT_THROW(Callback<>()(), NullReference);
}

TEST_F(EventTest, ACallbackEndsWithItsOwner) {
  int calls = 0;
  auto* closed = new Door;
  std::vector<Callback<int()>> callbacks = {{closed, [&] { return ++calls; }},
                                            {Nobody, [&] { return ++calls; }}};
  Event<int()> event;
  // The handler of the closed door goes in last, so it gives the result as long as the door is
  // there.
  for (auto callback : {callbacks[1], callbacks[0]}) event += callback;
  Callback<> creak = Bind<&Door::Creak>(closed);
  EXPECT_EQ(event(), 2);
  Destroy(closed);
  EXPECT_TRUE(creak.IsOwnerDestroyed());
  creak();  // until the end of the frame it is still reached
  EXPECT_EQ(closed->Log, "c");
  Frame();
  EXPECT_TRUE(creak.IsOwnerGone());
  creak();
  // The lambda isn't run any more: calls stays at 2, and the result is the default.
  EXPECT_EQ(callbacks[0](), 0);
  EXPECT_EQ(event(), 3);  // the result is that of the last who is there
  EXPECT_FALSE(Callback<>(static_cast<Door*>(nullptr), [&] { ++calls; }));
  EXPECT_EQ(calls, 3);

  // A new object may stand where the old one stood: its listeners are its own.
  for (int i = 0; i < 100; ++i) {
    Subject->OnOpen.Clear();
    auto* former = new Door;
    Subject->OnOpen += Bind<&Door::Creak>(former);
    DestroyNow(former);
    auto* next = new Door;
    // It stands in front so that a search from the end, going by address alone, would remove the
    // former door's handler and leave this one to creak.
    Subject->OnOpen.AddInFront(Bind<&Door::Creak>(next));
    Subject->OnOpen -= Bind<&Door::Creak>(next);
    Subject->OnOpen();
    EXPECT_EQ(next->Log, "");
    DestroyNow(next);
  }
}

TEST_F(EventTest, ALambdaMayDropItselfWhileItRuns) {
  std::string text = "long enough to lie on the heap, not in the string";
  Callback<> callback;
  // The assignment drops the callback's hold on the lambda, yet `text` is read from it afterwards.
  // The running call has to keep it alive.
  callback = {Nobody, [&callback, text, this] {
                callback = nullptr;
                Subject->Log = text;
              }};
  callback();
  EXPECT_EQ(Subject->Log, text);
  EXPECT_FALSE(callback);
}

class Neighbour : public Component {
 public:
  inline static int Present = 0;
  Neighbour() { ++Present; }
  ~Neighbour() override { --Present; }
  Event<> OnMove;
  int Heard = 0;
  void Hear() { ++Heard; }
};

// Each pair listens to the other, which would keep both alive for good if handlers owned their
// targets.
TEST_F(EventTest, ListenersOfEachOtherLeaveNothingBehind) {
  Event<> lasting;
  for (int i = 0; i < 1000; ++i) {
    auto* first = SceneObject::Create("a")->Add<Neighbour>();
    auto* second = SceneObject::Create("b")->Add<Neighbour>();
    first->OnMove += Bind<&Neighbour::Hear>(second);
    second->OnMove += {first, [first] { first->Hear(); }};
    lasting += Bind<&Neighbour::Hear>(first);
    second->OnMove();
    EXPECT_EQ(first->Heard, 1);
    Destroy(first->Host());
    Destroy(second->Host());
    // Ten pairs at a time wait for their end. The last round, 999, ends with a frame too, so none
    // is left to count.
    if (i % 10 == 9) Frame();
  }
  EXPECT_EQ(Neighbour::Present, 0);
  EXPECT_FALSE(lasting);
}

}  // namespace

}  // namespace engine
