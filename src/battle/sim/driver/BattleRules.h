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
// So many seconds the player has before he loses, however well his tower stands. Infinite also where a battle
// ends by the clock but only counts how far he has come.
float SecondsToWin(const BattleId& id, const AbstractBattlePrototype& row);
// Whether he has lost because they were over.
bool HasTimeDecided(const BattleInstance& battle);

}  // namespace game
