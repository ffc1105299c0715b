#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "battle/sim/ArmyPrototype.h"
#include "battle/sim/BattleId.h"
#include "simulator/Hands.h"

namespace simulator {

// How a battle ended, for who balances them.
struct Outcome {
  bool IsWon = false, IsDecided = false;
  float Seconds = 0, TowerLeft = 0;  // from 0 to 1
  int Decisions = 0;                 // of the player's mind
  int Turns = 0;                     // how often the front crossed the middle
  int Across = 0;                    // who has got past the end of the road
  float Standstill = 0;              // seconds for which the front stood still at most
  float Siege = 0, Collapse = 0;  // seconds since the player's tower was last unharmed, and had half its life
  std::array<float, 6> Shares{};  // of all damage, by the places of ByPlace
  float BossDamage = 0;           // of the player's people to their guild's boss
  float Mana = 0;                 // left at the end
};

// Four places for soldiers, then the hero, then the tower.
std::vector<std::string> ByPlace(std::vector<std::string> soldiers, const std::string& hero,
                                 const std::string& tower);

// Who fights on each stage, by the levels of his squad above what the stage recommends.
struct Contender {
  const char* Name;
  simulator::Hand Hand;
  int LevelsAbove;
};
inline constexpr std::array<Contender, 6> Contenders = {{{"starter", Hand::Thinking, -2},
                                                         {"usual", Hand::Thinking, 0},
                                                         {"strong", Hand::Thinking, 2},
                                                         {"slow", Hand::Slow, 0},
                                                         {"auto", Hand::Auto, 0},
                                                         {"later", Hand::Auto, 4}}};  // when it comes back

// What a stage should be like. Shares are in percent.
struct StageAims {
  std::string Stage, Battle;
  game::ArmyPrototype Squad;
  int Level;  // of the usual squad
  std::array<int, Contenders.size()> Wins;
  int Seconds, TowerLeft;
  int Standstill;  // seconds for which the front stands still at most
  float Decision;  // seconds between two
};
// Of campaign.json beside this file.
std::vector<StageAims> ReadAims();
// Where in the campaign a battle is; none for those beside the way.
std::optional<game::BattleId> PlaceOf(const std::string& battle);

// The squad of a stage, all at the same level.
game::ArmyPrototype SquadAt(const StageAims& stage, int levelsAbove);
// Plays the battle that the driver has built, at most for 300 seconds, and cleans up. With a file, it is
// recorded there.
Outcome PlayToEnd(Hand hand, uint64_t seed, const std::string& file = "");
// Fights a battle of the story to its end, after so many defeats there.
Outcome Fight(const std::string& battle, const game::ArmyPrototype& squad, Hand hand, uint64_t seed,
              int defeats = 0, const std::string& file = "");

}  // namespace simulator
