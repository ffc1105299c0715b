/*
 * Defines MonsterRelicDatas over the table td_monster_relic_data, with ID as key.
 */
#include "data/DesignTable.h"
#include "features/relics/MonsterRelicPrototype.h"

namespace game {

DESIGN_TABLE(MonsterRelicDatas, "td_monster_relic_data", ID, Refuse)

}  // namespace game
