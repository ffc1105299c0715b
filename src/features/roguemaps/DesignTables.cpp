/*
 * Defines the design tables for the row structs of the roguemaps folder, one for each header
 * included here. Code elsewhere reaches the rows through these variables: RougeLikeBuffInfoDialog,
 * for one, takes its row from RougeBuffPrototypeDatas by the id of the blessing.
 */
#include "data/DesignTable.h"
#include "features/roguemaps/RougeBattlePrototype.h"
#include "features/roguemaps/RougeBattlestarsPrototype.h"
#include "features/roguemaps/RougeBuffPrototype.h"
#include "features/roguemaps/RougeConditionPrototype.h"
#include "features/roguemaps/RougeDecoratePrototype.h"
#include "features/roguemaps/RougeDetailPrototype.h"
#include "features/roguemaps/RougeGuildBossPrototype.h"
#include "features/roguemaps/RougeIndexPrototype.h"
#include "features/roguemaps/RougeMapPrototype.h"
#include "features/roguemaps/RougeNpcPrototype.h"
#include "features/roguemaps/RougePrototype.h"
#include "features/roguemaps/RougeTerrainPrototype.h"

namespace game {

// Each entry gives the variable, the name of the data, the key field and Refuse. The key must be a
// member of the row struct as spelled there: Id for most, ID for the guild boss, MapId for the
// index table.
DESIGN_TABLE(RougeBattlePrototypeDatas, "td_rouge_battle_data", Id, Refuse)
DESIGN_TABLE(RougeBattlestarsPrototypeDatas, "td_rouge_battlestars_data", Id, Refuse)
DESIGN_TABLE(RougeBuffPrototypeDatas, "td_rouge_buff_data", Id, Refuse)
DESIGN_TABLE(RougeConditionPrototypeDatas, "td_rouge_condition_data", Id, Refuse)
DESIGN_TABLE(RougeDecoratePrototypeDatas, "td_rouge_decorate_data", Id, Refuse)
DESIGN_TABLE(RougeDetailPrototypeDatas, "td_rouge_detail_data", Id, Refuse)
DESIGN_TABLE(RougeGuildBossPrototypeDatas, "td_rouge_guild_boss_data", ID, Refuse)
DESIGN_TABLE(RougeIndexPrototypeDatas, "td_rouge_index_data", MapId, Refuse)
DESIGN_TABLE(RougeMapPrototypeDatas, "td_rouge_map_data", Id, Refuse)
DESIGN_TABLE(RougeNpcPrototypeDatas, "td_rouge_npc_data", Id, Refuse)
DESIGN_TABLE(RougePrototypeDatas, "td_rouge_data", Id, Refuse)
DESIGN_TABLE(RougeTerrainPrototypeDatas, "td_rouge_terrain_data", Id, Refuse)

}  // namespace game
