#pragma once

#include <vector>

namespace game {

struct UnitPrototype;

// Units that no merchant and no chest in the store has, also where a table offers everybody.
std::vector<const UnitPrototype*> UnitsOffSale();

}  // namespace game
