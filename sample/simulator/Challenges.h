#pragma once

#include <array>

#include "battle/sim/BattleId.h"
#include "battle/sim/army/ArmyInstance.h"
#include "simulator/Campaign.h"

namespace simulator {

// A battle of one of the challenges, and how often each contender should win it, in percent.
struct ChallengeAims {
  std::string Name;
  game::BattleId Id;       // on the Long Way Round, the chapter is the player's group
  std::vector<int> Squad;  // level and stars; none where the battle's own row tells for whom it is meant
  std::string Tower, Hero;
  std::vector<std::string> Soldiers;
  std::array<int, Contenders.size()> Wins;
  int Seconds;  // 0 where nobody minds
};
// Of a file beside this one.
std::vector<ChallengeAims> ReadChallenges(const std::string& file);

std::vector<int> SquadFor(const ChallengeAims& challenge);
// Fights it after so many defeats there.
Outcome Fight(const ChallengeAims& challenge, int levelsAbove, Hand hand, uint64_t seed,
              const game::ArmySupport& support = {}, int defeats = 0);

}  // namespace simulator
