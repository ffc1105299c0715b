/*
 * Defines the design tables of the rogue-like maps, giving each its data name and the field by
 * which its rows are looked up. The headers declare such tables as extern, so the one definition
 * of each stands here; a second one elsewhere would fail to link.
 */
#include "data/DesignTable.h"
#include "features/waysdown/RougeBattlePrototype.h"
#include "features/waysdown/RougeBattlestarsPrototype.h"
#include "features/waysdown/RougeConditionPrototype.h"
#include "features/waysdown/RougeDecoratePrototype.h"
#include "features/waysdown/RougeDetailPrototype.h"
#include "features/waysdown/RougeIndexPrototype.h"
#include "features/waysdown/RougeMapPrototype.h"
#include "features/waysdown/RougeNpcPrototype.h"
#include "features/waysdown/RougePrototype.h"
#include "features/waysdown/RougeTerrainPrototype.h"

namespace game {

// Id is the key except for RougeIndexPrototypeDatas, which goes by MapId. Whoever has just that
// row's Id must search for it, as RougeLikeDataManager::Row does.
DESIGN_TABLE(RougeBattlePrototypeDatas, "td_rouge_battle_data", Id, Refuse)
DESIGN_TABLE(RougeBattlestarsPrototypeDatas, "td_rouge_battlestars_data", Id, Refuse)
DESIGN_TABLE(RougeConditionPrototypeDatas, "td_rouge_condition_data", Id, Refuse)
DESIGN_TABLE(RougeDecoratePrototypeDatas, "td_rouge_decorate_data", Id, Refuse)
DESIGN_TABLE(RougeDetailPrototypeDatas, "td_rouge_detail_data", Id, Refuse)
DESIGN_TABLE(RougeIndexPrototypeDatas, "td_rouge_index_data", MapId, Refuse)
DESIGN_TABLE(RougeMapPrototypeDatas, "td_rouge_map_data", Id, Refuse)
DESIGN_TABLE(RougeNpcPrototypeDatas, "td_rouge_npc_data", Id, Refuse)
DESIGN_TABLE(RougePrototypeDatas, "td_rouge_data", Id, Refuse)
DESIGN_TABLE(RougeTerrainPrototypeDatas, "td_rouge_terrain_data", Id, Refuse)

}  // namespace game
