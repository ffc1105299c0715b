#include "data/DesignTable.h"
#include "features/relics/MonsterRelicPrototype.h"
#include "features/relics/RelicAbilityPrototype.h"
#include "features/relics/RelicStarAblityPrototype.h"

namespace game {

DESIGN_TABLE(MonsterRelicDatas, "td_monster_relic_data", ID, Refuse)
DESIGN_TABLE(RelicAbilityDatas, "td_relic_ability_data", Id, Replace)
DESIGN_TABLE(RelicStarAblityDatas, "td_relic_stars_abliity_data", Id, Replace)

}  // namespace game
