#include "battle/sim/driver/BattleRules.h"

#include "battle/sim/AbstractBattlePrototype.h"
#include "battle/sim/driver/BattleInstance.h"

namespace game {

// Filled while the program starts.
static std::map<BattleType, BattleRules>& Kinds() {
  static std::map<BattleType, BattleRules> kinds;
  return kinds;
}

void BattleRules::Enter(BattleType type, const BattleRules& rules) {
  Kinds()[type] = rules;
}

const BattleRules& BattleRules::Of(BattleType type) {
  static const BattleRules none;
  auto rules = Kinds().find(type);
  return rules == Kinds().end() ? none : rules->second;
}

const AbstractBattlePrototype* BattleRules::FindRow(const BattleId& id) {
  const auto find = Of(id.Type).Row;
  return find ? find(id) : nullptr;
}

float TimeLimitOf(const BattleInstance& battle) {
  if (const float limit = battle.Prototype.TowerFallsAfter(); limit > 0) return limit;
  const auto limit = BattleRules::Of(battle.Id.Type).TimeLimit;
  return limit ? limit(battle.Id) : std::numeric_limits<float>::infinity();
}

}  // namespace game
