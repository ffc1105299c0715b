#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "battle/sim/ArmyPrototype.h"
#include "battle/sim/BattleId.h"

namespace simulator {

// How a battle ended, for who balances them.
struct Outcome {
  bool IsWon, IsDecided;
  float Seconds, TowerLeft;  // from 0 to 1
  int Decisions;             // of the player's mind
  int Turns;                 // how often the front crossed the middle
  int Across;                // who has got past the end of the road
};

// What a stage should be like, for squads of three strengths. Shares are in percent.
struct StageAims {
  std::string Stage, Battle;
  game::ArmyPrototype Squad;
  int Level;  // of the usual squad
  std::map<std::string, int> Wins;
  int Seconds, TowerLeft;
  float Decision;  // seconds between two
};
// Of campaign.json beside this file.
std::vector<StageAims> ReadAims();
// Where in the campaign a battle is; none for those beside the way.
std::optional<game::BattleId> PlaceOf(const std::string& battle);

// Squads by their levels above what the stage recommends.
inline const std::vector<std::pair<std::string, int>> Squads = {{"starter", -2}, {"usual", 0}, {"strong", 2}};

// Who leads the player's army: the mind that also plays for him in the game, or somebody new, who taps one of
// the buttons that glow every eight seconds.
enum class Hand { Attentive, Slow };

// The squad of a stage, all at the same level.
game::ArmyPrototype SquadAt(const StageAims& stage, int levelsAbove);
// Plays the battle that the driver has built, at most for 300 seconds, and cleans up. With a file, it is
// recorded there.
Outcome PlayToEnd(Hand hand, uint64_t seed, const std::string& file = "");
// Fights a battle of the story to its end, after so many defeats there.
Outcome Fight(const std::string& battle, const game::ArmyPrototype& squad, Hand hand, uint64_t seed,
              int defeats = 0, const std::string& file = "");

}  // namespace simulator
