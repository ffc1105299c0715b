/*
 * Keeps rules by kind of battle in a map and works out from them, and from the battle's row, how
 * long a battle may last and whether running out of time has lost it.
 */
#include "battle/sim/driver/BattleRules.h"

#include "battle/sim/PvEBattlePrototype.h"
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

// A kind that was never entered gets one shared empty set, so callers test its function pointers
// for null, not the result.
const BattleRules& BattleRules::Of(BattleType type) {
  static const BattleRules none;
  auto rules = Kinds().find(type);
  return rules == Kinds().end() ? none : rules->second;
}

const AbstractBattlePrototype* BattleRules::FindRow(const BattleId& id) {
  const auto find = Of(id.Type).Row;
  return find ? find(id) : nullptr;
}

constexpr float Endless = std::numeric_limits<float>::infinity();

// The row's own limit goes before that of the kind: with TowerFallsAfter at 90, the result is 90
// whatever TimeLimit would say.
static float TimeLimitOf(const BattleId& id, const AbstractBattlePrototype& row) {
  if (const float limit = row.TowerFallsAfter(); limit > 0) return limit;
  const auto limit = BattleRules::Of(id.Type).TimeLimit;
  return limit ? limit(id) : Endless;
}

float TimeLimitOf(const BattleInstance& battle) {
  return TimeLimitOf(battle.Id, battle.Prototype);
}

float SecondsToWin(const BattleId& id, const AbstractBattlePrototype& row) {
  const bool isForDoor = row.TowerFallsAfter() > 0 || dynamic_cast<const PvEBattlePrototype*>(&row);
  return isForDoor ? TimeLimitOf(id, row) : Endless;
}

bool HasTimeDecided(const BattleInstance& battle) {
  return !battle.Win && battle.GameDuration() >= SecondsToWin(battle.Id, battle.Prototype);
}

}  // namespace game
