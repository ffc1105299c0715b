#pragma once

#include "battle/sim/BattleId.h"
#include "engine/core/FunctionRef.h"

namespace game {

struct AbstractBattlePrototype;

// Where the battles of a kind have their rows. Each feature says it for its own, in a .cpp:
//   const BattleRows tower(BattleType::Tower, [](const BattleId& id) -> const AbstractBattlePrototype* { …
//   });
class BattleRows {
 public:
  using Finder = const AbstractBattlePrototype* (*)(const BattleId& id);
  BattleRows(BattleType type, Finder finder);

  // None for a battle that the tables don't know.
  static const AbstractBattlePrototype* Find(const BattleId& id);
};

}  // namespace game
