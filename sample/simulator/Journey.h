#pragma once

#include "simulator/Challenges.h"

namespace simulator {

// How a player came past a battle.
struct Visit {
  int Tries;     // the last one won, unless he gave up
  float Level;   // of his squad then, on average
  Outcome Last;  // of the last try
};

// Plays the stages in their order as a new player: each until it is won, with what the battles before it have
// paid, all of it spent on whoever in the squad has the lowest level. Battles beside the way aren't tried.
std::vector<Visit> Travel(const std::vector<StageAims>& stages, Hand hand, uint64_t seed);
// Tries a challenge until it is won, with the squad for whom it is meant.
Visit Insist(const ChallengeAims& challenge, Hand hand, uint64_t seed);

}  // namespace simulator
