#pragma once

#include <vector>

#include "foundation/StringUtils.h"

namespace game {

struct UnitPrototype;

// Draws units as design data ask for them: "race=orc,elf&quality=+Epic,Rare" is an orc or an elf, and an epic
// one if there is any. Of the values of a key one has to fit. "!" turns a value round, "*" fits all, and "^2"
// makes those that it fits twice as frequent.
class UnitCardUtils {
 public:
  // A row of the rarity that the player has. None when no unit fits. Without those of the same base units.
  static const UnitPrototype* PickUnit(const StringUtils::KeyValues& filters,
                                       const std::vector<const UnitPrototype*>& excludes = {});
  // How often this player gets it, compared with others.
  static float GetPickUnitWeight(const UnitPrototype& unit);
};

}  // namespace game
