#pragma once

#include <array>

#include "battle/sim/BattleId.h"
#include "simulator/Campaign.h"

namespace simulator {

// A battle of one of the challenges, and how often each contender should win it, in percent.
struct ChallengeAims {
  std::string Name;
  game::BattleId Id;  // on the Long Way Round, the chapter is the player's group
  // A card's level, and four for each further star.
  float Strength;
  std::string Tower, Hero;
  std::vector<std::string> Soldiers;
  std::array<int, Contenders.size()> Wins;
  int Seconds;  // 0 where nobody minds
};
// Of challenges.json beside this file.
std::vector<ChallengeAims> ReadChallenges();

// With a squad that is so much stronger than the battle asks for.
Outcome Fight(const ChallengeAims& challenge, float strongerBy, Hand hand, uint64_t seed);

}  // namespace simulator
