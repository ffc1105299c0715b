#pragma once

#include "battle/sim/BattleId.h"

namespace game {

class ArmyInstance;
class BattleInstance;
class StageManager;

// How a kind of battle ends while both towers stand. Its BattleMode says so; most have no such end.
struct BattleEnd {
  // In seconds. Then the player has lost.
  float (*TimeLimit)(const BattleId& id) = nullptr;
  // Who has lost before: asked in each step, and none while it goes on.
  ArmyInstance* (*Loser)(const StageManager& stage) = nullptr;

  static void Enter(BattleType type, const BattleEnd& end);
  static const BattleEnd& Of(BattleType type);
};

// So many seconds a battle lasts at most; those of the story have no end.
float TimeLimitOf(const BattleInstance& battle);

}  // namespace game
