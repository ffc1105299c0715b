#include "engine/core/Event.h"
#include "engine/testing/EngineTest.h"

namespace engine {

namespace {

class Door : public Object {
 public:
  Event<> OnOpen;
  std::string Log;

  void Creak() { Log += "c"; }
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
  Subject->OnOpen.Set(Bind<&Door::Creak>(Subject));
  Subject->OnOpen();
  EXPECT_EQ(Subject->Log, "cscc");
  Subject->OnOpen.Remove(Bind<&Door::Slam>(Subject));
  Subject->OnOpen.Remove(Bind<&Door::Creak>(Subject));
  EXPECT_FALSE(Subject->OnOpen);
}

TEST_F(EventTest, TheLastResultCounts) {
  Event<int(int)> event;
  EXPECT_EQ(event(3), 0);
  auto twice = Callback<int(int)>([](int value) { return 2 * value; });
  event += twice;
  event += [](int value) { return value + 1; };
  EXPECT_EQ(event(3), 4);
  event += twice;
  event -= twice;  // the last of the equal ones
  EXPECT_EQ(event(3), 4);
}

TEST_F(EventTest, ACallbackTellsWhereItLeadsAndIsSilentOnceItsObjectIsGone) {
  Subject->SetName("Gate");
  Callback<> callback = Bind<&Door::Creak>(Subject);
  EXPECT_EQ(callback.FunctionName(), "Creak");
  EXPECT_TRUE(callback.ClassName().ends_with("Door"));
  EXPECT_TRUE(callback.TargetText().starts_with("Gate ("));
  Door* door = std::exchange(Subject, nullptr);
  DestroyNow(door);
  EXPECT_TRUE(callback.IsOwnerGone());
  callback();
  EXPECT_EQ(door->Log, "") << "nobody opens a door that is gone";
  EXPECT_THROW(Callback<>()(), NullReference);
}

}  // namespace

}  // namespace engine
