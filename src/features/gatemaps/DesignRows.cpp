/*
 * Names the key member of each row type: Id for gates and maps, but LevelUnlock for both kinds of
 * slots.
 */
#include "data/RowClass.h"
#include "features/gatemaps/GatePrototype.h"
#include "features/gatemaps/MapPrototype.h"
#include "features/gatemaps/SquadSlotPrototype.h"
#include "features/gatemaps/TrainingSlotPrototype.h"

namespace game {

DESIGN_ROW(GatePrototype, Id)
DESIGN_ROW(MapPrototype, Id)
DESIGN_ROW(SquadSlotPrototype, LevelUnlock)
DESIGN_ROW(TrainingSlotPrototype, LevelUnlock)

}  // namespace game
