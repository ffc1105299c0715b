/*
 * Defines for each row type the RowClassOf overload by which tables make, end and key rows they
 * hold as raw memory. The key member named here is what lookups use: Level for
 * PlayerLevelPrototype, Id for the others.
 */
#include "data/CostPrototype.h"
#include "data/EscalatingCost.h"
#include "data/ItemPrototype.h"
#include "data/LevelCurve.h"
#include "data/PlayerLevelPrototype.h"
#include "data/ResourcePrototype.h"
#include "data/RewardPoolPrototype.h"
#include "data/RewardPrototype.h"
#include "data/RowClass.h"
#include "data/SystemPrototype.h"

namespace game {

DESIGN_ROW(CostPrototype, Id)
DESIGN_ROW(EscalatingCost, Id)
DESIGN_ROW(ItemPrototype, Id)
DESIGN_ROW(LevelCurve, Id)
DESIGN_ROW(PlayerLevelPrototype, Level)
DESIGN_ROW(ResourcePrototype, Id)
DESIGN_ROW(RewardPoolPrototype, Id)
DESIGN_ROW(RewardPrototype, Id)
DESIGN_ROW(SystemPrototype, Id)

}  // namespace game
