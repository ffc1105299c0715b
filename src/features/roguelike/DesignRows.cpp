/*
 * Applies DESIGN_ROW to each of the roguelike row structs, together with the name of its key
 * field.
 */
#include "data/RowClass.h"
#include "features/roguelike/RougeBattlePrototype.h"
#include "features/roguelike/RougeBattlestarsPrototype.h"
#include "features/roguelike/RougeBuffPrototype.h"
#include "features/roguelike/RougeConditionPrototype.h"
#include "features/roguelike/RougeDecoratePrototype.h"
#include "features/roguelike/RougeDetailPrototype.h"
#include "features/roguelike/RougeGuildBossPrototype.h"
#include "features/roguelike/RougeIndexPrototype.h"
#include "features/roguelike/RougeMapPrototype.h"
#include "features/roguelike/RougeNpcPrototype.h"
#include "features/roguelike/RougePrototype.h"
#include "features/roguelike/RougeTerrainPrototype.h"

namespace game {

// The key is Id with two exceptions: RougeGuildBossPrototype spells it ID, and RougeIndexPrototype
// goes by MapId. DesignTables.cpp names the same key for the same row, so a renamed field has to
// change in both places.
DESIGN_ROW(RougeBattlePrototype, Id)
DESIGN_ROW(RougeBattlestarsPrototype, Id)
DESIGN_ROW(RougeBuffPrototype, Id)
DESIGN_ROW(RougeConditionPrototype, Id)
DESIGN_ROW(RougeDecoratePrototype, Id)
DESIGN_ROW(RougeDetailPrototype, Id)
DESIGN_ROW(RougeGuildBossPrototype, ID)
DESIGN_ROW(RougeIndexPrototype, MapId)
DESIGN_ROW(RougeMapPrototype, Id)
DESIGN_ROW(RougeNpcPrototype, Id)
DESIGN_ROW(RougePrototype, Id)
DESIGN_ROW(RougeTerrainPrototype, Id)

}  // namespace game
