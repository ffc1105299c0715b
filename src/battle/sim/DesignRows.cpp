/*
 * Ties ten row types of the battle's design data to the member that each is known by.
 */
#include "battle/sim/AbilityPrototype.h"
#include "battle/sim/ArmyPrototype.h"
#include "battle/sim/AttackRangePrototype.h"
#include "battle/sim/BuffPrototype.h"
#include "battle/sim/BuffTablePrototype.h"
#include "battle/sim/MoveSpeedPrototype.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/ResourceRatePrototype.h"
#include "battle/sim/UnitAbilityCostPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "data/RowClass.h"

namespace game {

// The second argument is a member of the row itself, the same that keys its table in
// DesignTables.cpp: Id, but Unit for UnitAbilityCostPrototype.
DESIGN_ROW(AbilityPrototype, Id)
DESIGN_ROW(ArmyPrototype, Id)
DESIGN_ROW(AttackRangePrototype, Id)
DESIGN_ROW(BuffPrototype, Id)
DESIGN_ROW(BuffTablePrototype, Id)
DESIGN_ROW(MoveSpeedPrototype, Id)
DESIGN_ROW(PvEBattlePrototype, Id)
DESIGN_ROW(ResourceRatePrototype, Id)
DESIGN_ROW(UnitAbilityCostPrototype, Unit)
DESIGN_ROW(UnitPrototype, Id)

}  // namespace game
