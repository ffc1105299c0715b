#pragma once

#include "server/SampleServer.h"
#include "testing/GameTest.h"

class StoryInfo;

namespace game {

// A test that plays against a server of its own.
//   Login();
//   ModifyNameCommand.Send(request);
//   EXPECT_TRUE(PlayUntil([&] { return PlayerOnServer->Kept<Init>().name() == "Ada"; }));
// With BAD_LINE=Lost, Unanswered or Doubled in the environment, the line fails each command once after the
// login, if it has failed none for 2 s. The player may not suffer from it: .ci/bad-lines plays all tests so.
class ServerTest : public GameTest {
 protected:
  ServerTest();
  void TearDown() override;

  // Signs in at the publisher and prepares the session, as the launcher does.
  void SignIn();
  // Signs in and enters the game, which has nothing to teach him any more.
  void Login();
  // Enters it once more.
  void ComeAgain();
  // Starts the game once more: what it shows of the player has to be what the server has kept.
  void StartAnew();
  // What StartAnew may find changed, as the test gave it to one side alone: beginnings of names in
  // PlayerInWords.
  //   MayDiffer.insert({"Gold", "card 5"});
  std::set<std::string> MayDiffer;
  static constexpr const char* Everything = "";  // then the game isn't started once more at the end

  // Of the story; the game hears of it at the next login.
  ::StoryInfo& AddStage(std::array<int, 3> place, bool isWon = true);

  static bool IsConnected();
  // The player is in the game, and all that was asked for is answered.
  static bool HasSettled();

  // In frames of 0.1 s, each of which carries the messages of both sides. Minutes of them take milliseconds.
  void Play(double seconds);
  // False when the condition has not become true within so many seconds.
  template <class Condition>
  bool PlayUntil(Condition condition, double atMost = 60) {
    for (double end = engine::Clock::RealTime() + atMost; engine::Clock::RealTime() < end; Frame())
      if (condition()) return true;
    return condition();
  }

  // Whichever is about to begin; then the player leaves it.
  void WinBattle();

  server::SampleServer Server;
  server::Player* PlayerOnServer = nullptr;  // whom SignIn signed in
};

}  // namespace game
