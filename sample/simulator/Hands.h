#pragma once

#include "engine/core/Random.h"

namespace game {
class StageManager;
}

namespace simulator {

// Who leads the player's army.
//   Thinking: every two or three seconds he looks who comes, and answers with whom it takes; keeps the
//             tower's trick for a crowd, saves for his hero when he can afford to, and errs now and then.
//   Slow:     somebody new, who saves for a larger pot first, looks up every six seconds, and as often as not
//             taps any button that glows.
//   Auto:     the mind that also plays for the player in the game.
enum class Hand { Thinking, Slow, Auto };

// Plays the battle that the driver has started.
class Player {
 public:
  Player(Hand hand, game::StageManager& stage, uint64_t seed);
  // Once in each step.
  void Play();

 private:
  const Hand m_Hand;
  game::StageManager& m_Stage;
  engine::Random m_Random;
  float m_Next = 0;  // when he decides again
};

}  // namespace simulator
