#pragma once

#include "battle/sim/BattleId.h"

namespace game {

struct AbstractBattlePrototype;

// Where the battles of each kind have their rows. Each BattleMode enters its own.
class BattleRows {
 public:
  using Finder = const AbstractBattlePrototype* (*)(const BattleId& id);
  static void Enter(BattleType type, Finder finder);

  // None for a battle that the tables don't know.
  static const AbstractBattlePrototype* Find(const BattleId& id);
};

}  // namespace game
