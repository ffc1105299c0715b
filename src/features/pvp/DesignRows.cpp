/*
 * Applies DESIGN_ROW to the row types of this feature, each with its Id; another row type needs
 * its header above and a line of its own below.
 */
#include "data/RowClass.h"
#include "features/pvp/ArenaPrototype.h"
#include "features/pvp/ArenaPvPBattlePrototype.h"
#include "features/pvp/ArenaRobotPrototype.h"
#include "features/pvp/DivisionPrototype.h"
#include "features/pvp/DivisionTierPrototype.h"
#include "features/pvp/PvPBattlePrototype.h"
#include "features/pvp/SeasonPrototype.h"

namespace game {

DESIGN_ROW(ArenaPrototype, Id)
DESIGN_ROW(ArenaPvPBattlePrototype, Id)
DESIGN_ROW(ArenaRobotPrototype, Id)
DESIGN_ROW(DivisionPrototype, Id)
DESIGN_ROW(DivisionTierPrototype, Id)
DESIGN_ROW(PvPBattlePrototype, Id)
DESIGN_ROW(SeasonPrototype, Id)

}  // namespace game
