#pragma once

#include <vector>

#include "server/Player.h"

namespace server {

// What time brings to a player who is there, in one entry of any .cpp file of the server. He is asked for it
// when he comes, and every few seconds:
//   const Visit letters([](Player& player, int64_t lastSeen) { … });
// When he was last seen is a stamp of the server's clock; 0 for somebody new.
class Visit {
 public:
  // AtLogin is for steps that change what only a login tells the game.
  enum class When { AllTheTime, AtLogin };
  using Steps = void (*)(Player& player, int64_t lastSeen);
  explicit Visit(Steps steps) : Visit(When::AllTheTime, steps) {}
  Visit(When when, Steps steps);

  static void TakeAll(Player& player, When now = When::AllTheTime);

 private:
  static std::vector<Visit>& All();

  Steps m_Steps;
  When m_When;
};

}  // namespace server
