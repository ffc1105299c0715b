/*
 * Checks the scheduler for repeated jobs and the time scale that several requesters share. Jobs
 * get the milliseconds of game time since their last call, so the scale reaches them through the
 * length of a frame. Each requester holds one factor and the clock gets the product of them all;
 * pausing and slow motion act beside these requests. Many tests end objects halfway, as neither a
 * job nor a request may outlive its owner.
 */
#include "foundation/TimeManager.h"

#include "foundation/EventManager.h"
#include "foundation/Events.h"
#include "foundation/older/OriginalTimeUtils.h"
#include "testing/GameTest.h"

namespace game {

using engine::Nobody;

namespace {

class TimeManagerTest : public GameTest {
 protected:
  TimeManager* Manager = TimeManager::Instance();
  std::vector<int> Elapsed;
  // Sits on an object of its own, so a test can end it without touching the managers.
  engine::Component* Requester = engine::SceneObject::Create("Dialog")->Add<engine::Component>();

  // Counts its calls in Elapsed.
  TimeManager::Listener Count() {
    return {Nobody, [this](int elapsed, int) { Elapsed.push_back(elapsed); }};
  }
};

TEST_F(TimeManagerTest, JobsRunInGameTimeAndNeverCatchUp) {
  Manager->Register(Count(), 1000);
  Frame(0.6f);
  EXPECT_TRUE(Elapsed.empty());
  // The second frame brings the total to 1200 ms, past the interval of 1000, and the job is told
  // the whole time.
  Frame(0.6f);
  EXPECT_EQ(Elapsed, std::vector{1200});
  // Five intervals pass in one frame, yet there is a single call with 5000.
  Frame(5);
  EXPECT_EQ(Elapsed, (std::vector{1200, 5000}));

  TimeManager::RequestTimeScale(Requester, 0);
  Frames(5, 1);
  EXPECT_EQ(Elapsed.size(), 2u);
  TimeManager::RequestTimeScale(Requester, 2);
  Frame(0.5f);
  EXPECT_EQ(Elapsed.size(), 3u) << "due as soon as time goes on";
  // Half a second at scale 2 is 1000 ms of game time, just one interval.
  Frame(0.5f);
  EXPECT_EQ(Elapsed.back(), 1000);
}

TEST_F(TimeManagerTest, APausedJobKeepsItsPhase) {
  int job = Manager->Register(Count(), 1000);
  Manager->Pause(job);
  // These frames take 10.5 s. The job's turns fall on whole seconds, so it is due 0.5 s after it
  // resumes; an interval started afresh would need two frames.
  for (int i = 0; i < 21; ++i) Frame(0.5f);
  EXPECT_TRUE(Elapsed.empty());
  Manager->Resume(job);
  Frame(0.5f);
  EXPECT_EQ(Elapsed.size(), 1u);

  ExpectError("Try Pause a Timer but Handler index Not Exist");
  Manager->Pause(job + 1);
}

TEST_F(TimeManagerTest, ThePausedSchedulerHoldsOrdinaryJobsOnly) {
  // An interval of 0 means a call on every frame.
  Manager->Register(Count(), 0);
  int runs = 0;
  Manager->Register({Nobody, [&](int, int) { ++runs; }}, 0, TimeManager::JobType::NoPause);
  Manager->IsPaused = true;
  Frames(3);
  EXPECT_TRUE(Elapsed.empty());
  EXPECT_EQ(runs, 3);
}

TEST_F(TimeManagerTest, ChangesDuringAPassCountAfterIt) {
  int later = 0;
  // Runs before the job it removes and adds another, all within the same pass. Both changes must
  // wait until the pass is over, so the removed job still gets this turn and the new one starts on
  // the next frame. The number is captured by reference because it is known only after this job is
  // registered, and setting it to 0 makes the change happen once.
  Manager->Register({Nobody,
                     [&](int, int) {
                       if (!later) return;
                       Manager->Unregister(later);
                       later = 0;
                       Manager->Register(Count(), 0);
                     }},
                    0);
  int calls = 0;
  later = Manager->Register({Nobody, [&](int, int) { ++calls; }}, 0);
  Frame();
  EXPECT_EQ(calls, 1) << "it still had its turn";
  EXPECT_TRUE(Elapsed.empty());
  Frame();
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(Elapsed.size(), 1u);
}

TEST_F(TimeManagerTest, JobsOfAnEndedObjectStop) {
  struct Ticker : engine::Component {
    int* Ticks;
    void Tick(int, int) { ++*Ticks; }
  };
  int ticks = 0;
  auto* ticker = Requester->Host()->Add<Ticker>();
  ticker->Ticks = &ticks;
  Manager->Register(engine::Bind<&Ticker::Tick>(ticker), 0);
  Frames(2);
  // The job is bound to the component, so it ends here without Unregister and the count stays at
  // 2.
  engine::DestroyNow(ticker);
  Frames(2);
  EXPECT_EQ(ticks, 2);
}

TEST_F(TimeManagerTest, AFailingJobIsLoggedAndTheOthersRun) {
  Manager->Register([](int, int) { throw engine::InvalidOperation("no socket"); }, 0);
  Manager->Register(Count(), 0);
  ExpectError("Callback with Error:InvalidOperation: no socket");
  Frame();
  EXPECT_EQ(Elapsed.size(), 1u);
}

TEST_F(TimeManagerTest, TheTimeScaleIsTheProductOfAllRequests) {
  std::vector<float> changes;
  TimeManager::OnTimeScaleChanged() += {Nobody, [&](float scale) { changes.push_back(scale); }};
  engine::Component* other = Requester->Host()->Add<engine::Component>();
  engine::Component* third = Requester->Host()->Add<engine::Component>();
  TimeManager::RequestTimeScale(Requester, 0.5f);
  TimeManager::RequestTimeScale(other, 2);
  // The product goes from 0.5 to 0.5 * 2 = 1. A factor of 1 leaves it there and so is not
  // announced, and removing the 2 brings back 0.5. The listeners hear at once, before any frame
  // has passed.
  TimeManager::RequestTimeScale(third, 1);
  TimeManager::RemoveTimeScale(other);
  EXPECT_EQ(changes, (std::vector{0.5f, 1.f, 0.5f}));
  Frame();
  EXPECT_EQ(engine::Clock::TimeScale(), 0.5f);
}

TEST_F(TimeManagerTest, NothingStaysFrozenWhenARequesterOrTheManagersEnd) {
  TimeManager::RequestTimeScale(Requester, 0);
  Frame();
  EXPECT_EQ(engine::Clock::TimeScale(), 0);
  // Its request for 0 was never taken back, but lapses by the next frame. Otherwise the game would
  // stand still for good.
  engine::DestroyNow(Requester);
  Frame();
  EXPECT_EQ(engine::Clock::TimeScale(), 1);

  OriginalTimeUtils::Pause();
  std::vector<float> changes;
  TimeManager::OnTimeScaleChanged() += {Nobody, [&](float scale) { changes.push_back(scale); }};
  // The end of the managers resets the clock and the pause at once. It tells the listeners
  // nothing, as changes later holds only the 2 of the new request.
  engine::DestroyNow(Managers);
  EXPECT_EQ(engine::Clock::TimeScale(), 1);
  EXPECT_FALSE(OriginalTimeUtils::Paused());
  TimeManager::RequestTimeScale(engine::SceneObject::Create("Next"), 2);
  EXPECT_EQ(changes, std::vector{2.f}) << "who listens hears of the next run, too";
}

TEST_F(TimeManagerTest, TheGameStandsStillFromPauseToResume) {
  struct PauseListener : engine::Component {
    std::string Heard;
    void OnPaused() { Heard += "paused "; }
    void OnResumed() { Heard += "resumed "; }
  };
  auto* listener = Requester->Host()->Add<PauseListener>();
  // The methods take no event, so its type has to be named here.
  EventManager::AddListener<GamePausedEvent, &PauseListener::OnPaused>(listener);
  EventManager::AddListener<GameResumedEvent, &PauseListener::OnResumed>(listener);

  OriginalTimeUtils::SetTimeK(0.5f);
  TimeManager::RequestTimeScale(Requester, 3);
  Frames(3);
  EXPECT_EQ(engine::Clock::TimeScale(), 1.5f) << "it lasts, beside what others ask for";
  TimeManager::RemoveTimeScale(Requester);
  OriginalTimeUtils::Pause();
  // Pauses are not counted: the second one sends no event, and a single Resume ends both.
  OriginalTimeUtils::Pause();
  Frames(3);
  EXPECT_EQ(engine::Clock::TimeScale(), 0);
  OriginalTimeUtils::Resume();
  EXPECT_EQ(engine::Clock::TimeScale(), 1) << "slow motion ends with a pause";
  Frame();
  EXPECT_EQ(engine::Clock::TimeScale(), 1);
  EXPECT_EQ(listener->Heard, "paused resumed ");
}

}  // namespace
}  // namespace game
