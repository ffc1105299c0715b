/*
 * Keeps one table of battle kinds, filled by the constructor of each BattleMode and read through
 * Of.
 */
#include "battle/modes/BattleMode.h"

#include "model/Price.h"

namespace game {

// Filled while the program starts.
static std::map<BattleType, BattleMode::Traits>& Modes() {
  // Made at the first call, because entries in other .cpp files are constructed in no fixed order.
  static std::map<BattleType, BattleMode::Traits> modes;
  return modes;
}

BattleMode::BattleMode(BattleType type, const Traits& traits) {
  // A second entry for the same type would change nothing here, as emplace keeps the first.
  Modes().emplace(type, traits);
  BattleRules::Enter(type, traits.Rules);
}

const BattleMode::Traits& BattleMode::Of(BattleType type) {
  return Modes().at(type);
}

Price BattleMode::Free(const BattleId&) {
  return {};
}

}  // namespace game
