#include "battle/modes/BattleMode.h"

#include "battle/sim/driver/BattleEnd.h"
#include "battle/sim/driver/BattleRows.h"
#include "model/Price.h"

namespace game {

// Filled while the program starts.
static std::map<BattleType, BattleMode::Rules>& Modes() {
  static std::map<BattleType, BattleMode::Rules> modes;
  return modes;
}

BattleMode::BattleMode(BattleType type, const Rules& rules) {
  Modes().emplace(type, rules);
  BattleRows::Enter(type, rules.Row);
  BattleEnd::Enter(type, {rules.TimeLimit, rules.Loser});
}

const BattleMode::Rules& BattleMode::Of(BattleType type) {
  return Modes().at(type);
}

Price BattleMode::Free(const BattleId&) {
  return {};
}

}  // namespace game
