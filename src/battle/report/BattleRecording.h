#pragma once

#include "battle/sim/ArmyPrototype.h"
#include "battle/sim/driver/PlayerMove.h"

namespace game {

// A battle of the story in a small file: who fought, by which seed, and what the player did. Played again it
// comes to the same end, as long as the rules and the tables are the same. What wears equipment or has relics
// fights without them.
struct BattleRecording {
  std::string Battle;  // its row
  uint64_t Seed = 0;
  ArmyPrototype Player, Enemy;
  std::vector<PlayerMove> Moves;
  int Steps = 0;      // until it was recorded
  std::string State;  // of all units, at the end

  // Of the battle that is being fought, or has just ended.
  static BattleRecording Take();
  // Fights it again, up to the same step.
  void Play() const;

  static BattleRecording Read(std::string_view text);
  std::string Write() const;
};

// Where everybody stands, and how: equal for equal battles.
uint64_t HashOfBattle();

}  // namespace game
