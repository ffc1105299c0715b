#pragma once

#include "battle/sim/BattleId.h"

namespace game {

class ArmyInstance;
class BattleInstance;
class StageManager;
struct AbstractBattlePrototype;

// What a battle itself asks of its kind. Each BattleMode enters its own.
struct BattleRules {
  // None for a battle that the tables don't know.
  const AbstractBattlePrototype* (*Row)(const BattleId& id) = nullptr;
  // What each army begins with and earns, where that isn't as usual.
  void (*SetMana)(const BattleId& id, ArmyInstance& army) = nullptr;

  // --- How it ends while both towers stand; most have no such end ---
  // In seconds. Then the player has lost.
  float (*TimeLimit)(const BattleId& id) = nullptr;
  // Who has lost before: asked in each step, and none while it goes on.
  ArmyInstance* (*Loser)(const StageManager& stage) = nullptr;

  static void Enter(BattleType type, const BattleRules& rules);
  static const BattleRules& Of(BattleType type);
  static const AbstractBattlePrototype* FindRow(const BattleId& id);
};

// So many seconds a battle lasts at most; those of the story have no end.
float TimeLimitOf(const BattleInstance& battle);
// The same for battles that the player loses then, however well his tower stands. Others only count how far
// he has come: for them it is infinite, too.
float SecondsToWin(const BattleId& id, const AbstractBattlePrototype& row);
// Whether that was how he has lost.
bool HasTimeDecided(const BattleInstance& battle);

}  // namespace game
