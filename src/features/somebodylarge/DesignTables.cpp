/*
 * Defines the two tables that the headers declare, keyed by BossId and by Id.
 */
#include "data/DesignTable.h"
#include "features/somebodylarge/BossLevelPrototype.h"
#include "features/somebodylarge/BossRankPrototype.h"

namespace game {

DESIGN_TABLE(BossLevelDatas, "td_boss_level_data", BossId, Refuse)
DESIGN_TABLE(BossRankDatas, "td_boss_rank_data", Id, Refuse)

}  // namespace game
