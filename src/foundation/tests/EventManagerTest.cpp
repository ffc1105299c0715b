/*
 * Sends small events over the bus to listeners that write down what they hear, and compares the
 * text. Queued events wait for the next frame and forced ones go ahead of them; a battle delivers
 * its own within its step. The tests also change, break or destroy the listeners and the bus
 * during delivery. Slowness is pretended by moving the clock, so the time allowed in a frame can
 * be checked on any machine.
 */
#include "foundation/EventManager.h"

#include "engine/scene/Battle.h"
#include "testing/GameTest.h"

namespace game {

using engine::Nobody;

namespace {

struct Rain {
  int Drops = 1;
};
struct Thunder {};

// Writes down what it hears; each event takes it some time.
class Listener : public engine::Component {
 public:
  std::string Heard;
  double Seconds = 0;
  // Runs while the event is still being delivered, after its text has been written down.
  engine::Callback<> Reaction;

  void OnRain(const Rain& rain) { Hear("rain" + std::to_string(rain.Drops) + " "); }
  void OnThunder() { Hear("thunder "); }
  // This result keeps the event from the listeners that come after; handlers without a result let
  // it pass.
  bool Swallow(const Rain&) { return EventManager::TerminateProcessing; }

 private:
  void Hear(const std::string& text) {
    Heard += text;
    engine::Clock::AdvanceForTest(Seconds);
    if (Reaction) Reaction();
  }
};

class EventManagerTest : public GameTest {
 protected:
  Listener* Add() { return engine::SceneObject::Create("Listener")->Add<Listener>(); }
  Listener* AddHearingAll() {
    Listener* listener = Add();
    EventManager::AddListener<&Listener::OnRain>(listener);
    // OnThunder takes no argument that would tell the event's type, so it is named here.
    EventManager::AddListener<Thunder, &Listener::OnThunder>(listener);
    return listener;
  }
};

TEST_F(EventManagerTest, DeliversOnceAFrameForcedEventsFirst) {
  Listener* listener = AddHearingAll();
  EventManager::QueueEvent(Rain{1});
  EventManager::QueueEvent(Rain{2});
  // Sent last and heard first, but it too waits for the frame.
  EventManager::ForceEvent(Thunder{});
  EXPECT_EQ(listener->Heard, "");
  Frame();
  EXPECT_EQ(listener->Heard, "thunder rain1 rain2 ");
  Frame();
  EXPECT_EQ(listener->Heard, "thunder rain1 rain2 ");
}

TEST_F(EventManagerTest, ListenersOfHigherPriorityHearFirstAndMaySwallow) {
  Listener *late = AddHearingAll(), *early = Add();
  EXPECT_TRUE(EventManager::AddListener<&Listener::OnRain>(early, EventManager::HIGH));
  // The same method of the same object is refused a second time, and its first priority stays.
  EXPECT_FALSE(EventManager::AddListener<&Listener::OnRain>(early, EventManager::LAST)) << "listens already";
  late->Reaction = {Nobody, [=] { EXPECT_EQ(early->Heard, "rain1 "); }};
  EventManager::QueueEvent(Rain{});
  Frame();
  EXPECT_EQ(late->Heard, "rain1 ");

  EventManager::AddListener<&Listener::Swallow>(early);
  // Adding late again would be refused while it listens, so it is removed first. At LOW it then
  // comes after Swallow, while OnRain of early, at HIGH, comes before it.
  EXPECT_TRUE(EventManager::RemoveListener<&Listener::OnRain>(late));
  EXPECT_FALSE(EventManager::RemoveListener<&Listener::OnRain>(late));
  EventManager::AddListener<&Listener::OnRain>(late, EventManager::LOW);
  EventManager::QueueEvent(Rain{});
  Frame();
  EXPECT_EQ(early->Heard, "rain1 rain1 ");
  EXPECT_EQ(late->Heard, "rain1 ");
}

TEST_F(EventManagerTest, SpreadsSlowEventsOverFrames) {
  Listener* listener = AddHearingAll();
  // After two events 4 milliseconds are gone and the third has to wait for the next frame.
  listener->Seconds = 0.002;
  for (int i = 1; i <= 3; ++i) EventManager::QueueEvent(Rain{i});
  Frame();
  EXPECT_EQ(listener->Heard, "rain1 rain2 ");
  // One event of 5 milliseconds is over the limit by itself, yet each frame delivers one, so the
  // queue keeps moving and in order.
  listener->Seconds = 0.005;
  EventManager::QueueEvent(Rain{4});
  Frame();
  EXPECT_EQ(listener->Heard, "rain1 rain2 rain3 ");
  Frame();
  EXPECT_EQ(listener->Heard, "rain1 rain2 rain3 rain4 ");
}

TEST_F(EventManagerTest, ABattleHearsItsEventsInTheStepThatRaisedThem) {
  Listener* listener = AddHearingAll();
  // A second for each event is far beyond what a frame allows, but the step of a battle delivers
  // all of its own.
  listener->Seconds = 1;  // no machine is too slow for that
  auto* battle = engine::Battle::Create(1);
  // What is sent from within the command belongs to the battle. Rain 9, sent outside it, is left
  // for the frame.
  battle->Command([] {
    for (int i = 1; i <= 3; ++i) EventManager::QueueEvent(Rain{i});
    EventManager::ForceEvent(Thunder{});
  });
  EventManager::QueueEvent(Rain{9});
  battle->Step();
  EXPECT_EQ(listener->Heard, "thunder rain1 rain2 rain3 ") << "and what the screen sends waits for the frame";
  Frame();
  EXPECT_EQ(listener->Heard, "thunder rain1 rain2 rain3 rain9 ");

  struct Bard : engine::Component {
    // Sent while the battle's object is being destroyed, and still delivered in the next frame.
    void OnDestroy() override { EventManager::QueueEvent(Rain{5}); }
  };
  battle->Host()->Add<Bard>();
  engine::DestroyNow(battle->Host());
  Frame();
  EXPECT_EQ(listener->Heard, "thunder rain1 rain2 rain3 rain9 rain5 ")
      << "its last words reach those who stay";
}

TEST_F(EventManagerTest, WhatListenersChangeCountsFromTheNextEventOn) {
  Listener *first = AddHearingAll(), *second = AddHearingAll(), *third = Add();
  // All of this happens during rain1: second still hears that one and third doesn't, and from
  // rain2 on it is the other way round. Clearing the reaction at the end makes it run only once.
  first->Reaction = {Nobody, [=] {
                       EventManager::RemoveListener<&Listener::OnRain>(second);
                       EventManager::AddListener<&Listener::OnRain>(third);
                       EventManager::ForceEvent(Thunder{});
                       first->Reaction = nullptr;
                     }};
  EventManager::QueueEvent(Rain{1});
  EventManager::QueueEvent(Rain{2});
  Frame();
  EXPECT_EQ(first->Heard, "rain1 rain2 ") << "the forced event waits for the next frame";
  EXPECT_EQ(second->Heard, "rain1 ");
  EXPECT_EQ(third->Heard, "rain2 ");
  Frame();
  EXPECT_EQ(first->Heard, "rain1 rain2 thunder ");
}

TEST_F(EventManagerTest, AFailingListenerIsNamedAndTakesNothingFromTheOthers) {
  Listener *first = AddHearingAll(), *second = AddHearingAll();
  first->Host()->SetName("Rod");
  first->Reaction = [] { throw engine::InvalidOperation("struck"); };
  EventManager::QueueEvent(Rain{1});
  EventManager::QueueEvent(Rain{2});
  // One error for each of the two events, naming the object of the listener that failed.
  for (int i = 0; i < 2; ++i) ExpectError("in Rod (");
  Frame();
  EXPECT_EQ(first->Heard, "rain1 rain2 ");
  EXPECT_EQ(second->Heard, "rain1 rain2 ");
}

TEST_F(EventManagerTest, AListenerHearsUntilItsObjectHasEnded) {
  Listener* listener = AddHearingAll();
  // Keeps what was heard readable after the object has ended.
  engine::Pin<Listener> memory = listener;
  EventManager::QueueEvent(Rain{1});
  // The end comes after this frame's delivery, so rain1 still arrives. The listener then drops off
  // the bus without a call to RemoveListener.
  engine::Destroy(listener->Host());
  Frame();
  EXPECT_EQ(listener->Heard, "rain1 ");
  EXPECT_FALSE(EventManager::ExistListener<Rain>());
  EventManager::QueueEvent(Rain{2});
  Frame();
  EXPECT_EQ(listener->Heard, "rain1 ");
}

TEST_F(EventManagerTest, AListenerMayEndTheBus) {
  Listener* listener = AddHearingAll();
  // Destroys the bus in the middle of its own delivery: rain2 is dropped, and the frame must still
  // end in good order.
  listener->Reaction = {Nobody, [this] { engine::DestroyNow(Managers); }};
  EventManager::QueueEvent(Rain{1});
  EventManager::QueueEvent(Rain{2});
  Frame();
  EXPECT_EQ(listener->Heard, "rain1 ");
}

TEST_F(EventManagerTest, WithoutABusNothingHappens) {
  // With the bus gone, listening returns false and sending does nothing, so callers need not ask
  // whether it exists.
  engine::DestroyNow(Managers);
  Listener* listener = Add();
  EXPECT_FALSE(EventManager::AddListener<&Listener::OnRain>(listener));
  EventManager::QueueEvent(Rain{});
  Frame();
  EXPECT_EQ(listener->Heard, "");
}

}  // namespace
}  // namespace game
