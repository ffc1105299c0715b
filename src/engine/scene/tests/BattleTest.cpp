/*
 * Checks how a battle's steps relate to the frames outside it: when steps run, what is shown, and
 * which clock counts. A Soldier adds a word to Log from its hooks, so one string proves both the
 * calls and their order. The tests use Frame to move the outer time and Battle->Step for a single
 * step.
 */
#include "engine/scene/Battle.h"

#include "engine/testing/EngineTest.h"

namespace engine {

namespace {

class Soldier : public Component {
 public:
  std::string Log;
  std::function<void()> Order;

  void OnStart() override { Log += "start "; }
  void OnUpdate() override {
    Log += "step ";
    // Emptied before the call, so an order runs once.
    if (Order) std::exchange(Order, nullptr)();
  }
  void OnLateUpdate() override { Log += "shown "; }
  void OnDestroy() override { Log += "gone "; }

  Routine March(float seconds) {
    co_await Seconds(seconds);
    Log += "arrived ";
  }
  void Drum() { Log += "drum "; }
};

struct BattleTest : EngineTest {
  // The member hides the class name, hence engine:: here. Before "::" the compiler still finds the
  // class.
  engine::Battle* Battle = Battle::Create(1);
  Soldier* NewSoldier(SceneObject* parent) { return SceneObject::Create("Soldier", parent)->Add<Soldier>(); }
};

TEST_F(BattleTest, AFrameRunsTheStepsThatAreDueAndShowsOnce) {
  // The Pin keeps Log readable after the soldier has been destroyed.
  Pin<Soldier> soldier = NewSoldier(Battle->Host());
  auto take = [&] { return std::exchange(soldier->Log, ""); };
  Frames(10);
  EXPECT_EQ(take(), "");
  EXPECT_EQ(Battle::Time(), 0);

  Battle->IsPlaying = true;
  Clock::SetTimeScale(1.5f);
  Frame();
  EXPECT_EQ(take(), "start step step shown ");
  // Two steps fit exactly into a frame. A monitor that is a little fast or slow changes nothing.
  for (int i = 0; i < 100; ++i) Frame(i % 3 ? 0.0165f : 0.017f);
  // 34 frames of 0.017 and 66 of 0.0165 make about 1.667 seconds, a hundred sixtieths. They run
  // two steps each, and the first frame ran two: 202.
  EXPECT_EQ(Battle->StepCount(), 202);
  Clock::SetTimeScale(0);
  take();
  Frame();
  EXPECT_EQ(take(), "shown ");

  Battle->Step();
  EXPECT_EQ(take(), "step ") << "nobody watches";
  soldier->Order = [&] { Destroy(soldier->Host()); };
  Battle->Step();
  EXPECT_EQ(take(), "step gone ") << "a step is the frame of a battle";
}

TEST_F(BattleTest, CommandsWaitForTheNextStep) {
  int step = 0;
  Battle->Command({Nobody, [&] {
    EXPECT_TRUE(Battle::IsInside());
    step = Battle->StepCount();
  }});
  EXPECT_EQ(step, 0);
  Battle->Step();
  // The count is raised before the commands run.
  EXPECT_EQ(step, 1);
  EXPECT_FALSE(Battle::IsInside());
}

TEST_F(BattleTest, WhoJoinsOrLeavesGoesOnWithWhatHeWasDoing) {
  Battle->IsPlaying = true;
  SceneObject* lobby = SceneObject::Create("Lobby");
  Soldier* soldier = NewSoldier(lobby);
  soldier->StartRoutine(soldier->March(0.1f));
  soldier->Repeat(Bind<&Soldier::Drum>(soldier), 0.1f, 100);
  Frames(3);
  soldier->Host()->SetParent(Battle->Host());
  soldier->Log = "";
  for (int i = 0; i < 3; ++i) Battle->Step();
  EXPECT_EQ(soldier->Log, "step step step ");
  soldier->Host()->SetParent(lobby);
  soldier->Log = "";
  Frame(0.02f);
  // 0.02 alone could not end waits of 0.1, so the time spent in lobby and battle adds up. No
  // second "start" comes.
  EXPECT_EQ(soldier->Log, "step drum arrived shown ");
}

TEST_F(BattleTest, ThoseWhoWatchKeepTheirOwnTime) {
  // A battle tells its screen something in the middle of a step.
  Soldier *soldier = NewSoldier(Battle->Host()), *watcher = NewSoldier(nullptr);
  double time = 0;
  soldier->Order = [&] {
    EXPECT_EQ(Clock::GameTime(), Battle::Time());
    // The pointer goes in as a parameter, which the coroutine keeps; a capture would end with the
    // temporary lambda.
    watcher->StartRoutine([](double* seen) -> Routine {
      *seen = Clock::GameTime();
      co_await NextFrame();
      *seen = -1;
    }(&time));
  };
  Frame();
  Battle->Step();
  EXPECT_EQ(time, Clock::GameTime());
  EXPECT_GT(time, 3600);
  Frame();
  EXPECT_EQ(time, -1);
}

TEST_F(BattleTest, ThereIsOneBattleAtATime) {
  Pin<Soldier> soldier = NewSoldier(Battle->Host());
  soldier->Order = [&] {
    EXPECT_THROW(Battle->Step(), InvalidOperation);
    EXPECT_THROW(Battle::Create(2), InvalidOperation);
  };
  Battle->Step();
  int first = Battle::Random().Next(1000000);
  Battle = Battle::Create(1);
  EXPECT_EQ(soldier->Log, "start step gone ");
  EXPECT_EQ(Battle::Time(), 0);
  // The same argument to Create brings the same random numbers again.
  EXPECT_EQ(Battle::Random().Next(1000000), first);
  DestroyNow(Battle->Host());
  EXPECT_EQ(Battle::Current(), nullptr);
  EXPECT_EQ(Battle::Time(), Clock::GameTime());
}

}  // namespace

}  // namespace engine
