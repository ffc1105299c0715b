/*
 * Defines the four card tables, each with its td_ name and Id as the key; UnitCardDatas alone
 * takes Replace where the others take Refuse.
 */
#include "data/DesignTable.h"
#include "features/cards/RacePrototype.h"
#include "features/cards/TailorUnitPrototype.h"
#include "features/cards/UnitCardPrototype.h"
#include "features/cards/UnitSkillPrototype.h"

namespace game {

DESIGN_TABLE(Races, "td_race_data", Id, Refuse)
DESIGN_TABLE(TailorUnitDatas, "td_tailor_unit_data", Id, Refuse)
DESIGN_TABLE(UnitCardDatas, "td_unit_card_data", Id, Replace)
DESIGN_TABLE(UnitSkillDatas, "td_unit_skill_data", Id, Refuse)

}  // namespace game
