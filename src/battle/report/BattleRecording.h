#pragma once

#include "battle/sim/BattleId.h"
#include "battle/sim/driver/PlayerMove.h"
#include "engine/io/Json.h"

namespace game {

// A battle of any kind in a small file: who fought with what, by which seed, and what the player did. Played
// again it comes to the same end, as long as the rules and the tables are the same.
struct BattleRecording {
  BattleId Id;
  std::string Battle;  // a row of the story's battles; "" is the row that belongs to the Id
  uint64_t Seed = 0;
  float Difficulty = 0;
  engine::Json Player, Enemy;  // their armies, with all that stands by them
  engine::Json Races;          // BattleInstance::RacialLevels
  int BossLives = 0;           // on the maps of a guild
  std::vector<PlayerMove> Moves;
  int Steps = 0;       // until it was recorded
  std::string State;   // of all units, at the end
  std::string Course;  // of all units in all steps; only of one that was played again

  // Of the battle that is being fought, or has just ended.
  static BattleRecording Take();
  // Fights it again, up to the same step, and records what has come of it.
  BattleRecording Play() const;

  static BattleRecording Read(std::string_view text);
  std::string Write() const;
};

// Where everybody stands, and how: equal for equal battles. With the hash of an earlier step it tells of
// both.
uint64_t HashOfBattle(uint64_t earlier = 0xCBF29CE484222325);

}  // namespace game
