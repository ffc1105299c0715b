/*
 * Looks up a battle's row through the function that was entered for its kind, in a map made on
 * first use so that entries may come during static initialization.
 */
#include "battle/sim/driver/BattleRows.h"

#include <map>

namespace game {

namespace {

std::map<BattleType, BattleRows::Finder>& Finders() {
  static std::map<BattleType, BattleRows::Finder> finders;
  return finders;
}

}  // namespace

void BattleRows::Enter(BattleType type, Finder finder) {
  Finders()[type] = finder;
}

const AbstractBattlePrototype* BattleRows::Find(const BattleId& id) {
  auto finder = Finders().find(id.Type);
  return finder == Finders().end() ? nullptr : finder->second(id);
}

}  // namespace game
