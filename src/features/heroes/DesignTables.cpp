/*
 * Defines four design tables, each with its table name and Id as key field. ReductionDatas takes
 * Replace where the others take Refuse.
 */
#include "data/DesignTable.h"
#include "features/heroes/PromotePrototype.h"
#include "features/heroes/RacePrototype.h"
#include "features/heroes/ReductionPrototype.h"
#include "features/heroes/UnitSkillPrototype.h"

namespace game {

DESIGN_TABLE(PromoteDatas, "td_promote_data", Id, Refuse)
DESIGN_TABLE(Races, "td_race_data", Id, Refuse)
DESIGN_TABLE(ReductionDatas, "td_reduction_data", Id, Replace)
DESIGN_TABLE(UnitSkillDatas, "td_unit_skill_data", Id, Refuse)

}  // namespace game
