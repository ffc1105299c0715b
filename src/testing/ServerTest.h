#pragma once

#include "server/SampleServer.h"
#include "testing/GameTest.h"

namespace game {

// A test that plays against a server of its own.
//   Login();
//   ModifyNameCommand.Send(request);
//   EXPECT_TRUE(PlayUntil([&] { return PlayerOnServer->Kept<Init>().name() == "Ada"; }));
class ServerTest : public GameTest {
 protected:
  ServerTest();

  // Signs in at the publisher and prepares the session, as the launcher does.
  void SignIn();
  // The same, and enters the game.
  void Login();

  static bool IsConnected();

  // Frames run faster than the wall clock until the condition is true. False after so many seconds of theirs.
  template <class Condition>
  bool PlayUntil(Condition condition, double atMost = 60) {
    for (double end = engine::Clock::RealTime() + atMost; engine::Clock::RealTime() < end;) {
      if (condition()) return true;
      engine::MainThreadQueue::Wait(0.001);
      Frame();
    }
    return condition();
  }
  // For longer times, in frames of 0.1 s.
  void Play(double seconds);

  server::SampleServer Server;
  server::Player* PlayerOnServer = nullptr;  // whom SignIn signed in
};

}  // namespace game
