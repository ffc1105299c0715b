/*
 * Keeps, for each type of battle, the functions that end it early, and works out its time limit.
 */
#include "battle/sim/driver/BattleEnd.h"

#include "battle/sim/AbstractBattlePrototype.h"
#include "battle/sim/driver/BattleInstance.h"

namespace game {

// Filled while the program starts.
static std::map<BattleType, BattleEnd>& Ends() {
  // Built at first use, so Enter works from static initialisers in any order.
  static std::map<BattleType, BattleEnd> ends;
  return ends;
}

void BattleEnd::Enter(BattleType type, const BattleEnd& end) {
  // The first entry of a type stays; emplace ignores later ones.
  Ends().emplace(type, end);
}

const BattleEnd& BattleEnd::Of(BattleType type) {
  static const BattleEnd none;
  auto end = Ends().find(type);
  return end == Ends().end() ? none : end->second;
}

float TimeLimitOf(const BattleInstance& battle) {
  // The row's own limit goes before that of the type.
  if (const float limit = battle.Prototype.TowerFallsAfter(); limit > 0) return limit;
  const auto limit = BattleEnd::Of(battle.Id.Type).TimeLimit;
  return limit ? limit(battle.Id) : std::numeric_limits<float>::infinity();
}

}  // namespace game
