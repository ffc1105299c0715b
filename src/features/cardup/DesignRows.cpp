/*
 * Expands DESIGN_ROW for the row types of gear, relics, auras, skins, promotion and stars, and
 * names the key member of each. That member is Id except in MonsterRelicPrototype, which spells it
 * ID. DESIGN_TABLE is given the same member names in DesignTables.cpp, so a renamed key has to
 * change in both places.
 */
#include "data/RowClass.h"
#include "features/cardup/AuraPrototype.h"
#include "features/cardup/EquipGrowthPrototype.h"
#include "features/cardup/EquipPrototype.h"
#include "features/cardup/EquipSkillPrototype.h"
#include "features/cardup/MonsterRelicPrototype.h"
#include "features/cardup/PromotePrototype.h"
#include "features/cardup/ReductionPrototype.h"
#include "features/cardup/RelicAbilityPrototype.h"
#include "features/cardup/RelicLevelPrototype.h"
#include "features/cardup/RelicPrototype.h"
#include "features/cardup/RelicStarAblityPrototype.h"
#include "features/cardup/RelicSuitPrototype.h"
#include "features/cardup/UnitSkinPrototype.h"
#include "features/cardup/UpgradeStarPrototype.h"

namespace game {

DESIGN_ROW(AuraPrototype, Id)
DESIGN_ROW(EquipGrowthPrototype, Id)
DESIGN_ROW(EquipPrototype, Id)
DESIGN_ROW(EquipSkillPrototype, Id)
DESIGN_ROW(MonsterRelicPrototype, ID)
DESIGN_ROW(PromotePrototype, Id)
DESIGN_ROW(ReductionPrototype, Id)
DESIGN_ROW(RelicAbilityPrototype, Id)
DESIGN_ROW(RelicLevelPrototype, Id)
DESIGN_ROW(RelicPrototype, Id)
DESIGN_ROW(RelicStarAblityPrototype, Id)
DESIGN_ROW(RelicSuitPrototype, Id)
DESIGN_ROW(UnitSkinPrototype, Id)
DESIGN_ROW(UpgradeStarPrototype, Id)

}  // namespace game
