#pragma once

#include "battle/sim/ArmyPrototype.h"

namespace game {

struct DivisionPrototype;

// An army for the older league, drawn at random: at most of that level, and the stronger (from 0 to 1), the
// closer to it. A place stays empty when nobody fits.
ArmyPrototype GenerateFakePvPArmy(int baseLevel, float strength, const DivisionPrototype& division);

}  // namespace game
