/*
 * Expands DESIGN_ROW once for each of the four card row types and names Id as the key member.
 */
#include "data/RowClass.h"
#include "features/cards/RacePrototype.h"
#include "features/cards/TailorUnitPrototype.h"
#include "features/cards/UnitCardPrototype.h"
#include "features/cards/UnitSkillPrototype.h"

namespace game {

DESIGN_ROW(RacePrototype, Id)
DESIGN_ROW(TailorUnitPrototype, Id)
DESIGN_ROW(UnitCardPrototype, Id)
DESIGN_ROW(UnitSkillPrototype, Id)

}  // namespace game
