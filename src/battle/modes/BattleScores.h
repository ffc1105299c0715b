#pragma once

#include <string>
#include <vector>

namespace game {

// What a battle against a boss or without an end has reached. Other kinds have no scores.
struct BattleScore {
  std::string Name;  // a term
  std::string Value;
};
std::vector<BattleScore> ScoresOfBattle();

}  // namespace game
