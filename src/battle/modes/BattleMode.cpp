#include "battle/modes/BattleMode.h"

#include "battle/sim/driver/BattleRules.h"
#include "model/Price.h"

namespace game {

// Filled while the program starts.
static std::map<BattleType, BattleMode::Rules>& Modes() {
  static std::map<BattleType, BattleMode::Rules> modes;
  return modes;
}

BattleMode::BattleMode(BattleType type, const Rules& rules) {
  Modes().emplace(type, rules);
  BattleRules::Enter(type, {rules.Row, rules.SetMana, rules.TimeLimit, rules.Loser});
}

const BattleMode::Rules& BattleMode::Of(BattleType type) {
  return Modes().at(type);
}

Price BattleMode::Free(const BattleId&) {
  return {};
}

}  // namespace game
