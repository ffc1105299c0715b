/*
 * Defines the design tables of the roguelike mode, one for each row struct included here. Each
 * entry ties a table variable to the name of its data and to the field that serves as key, and
 * passes Refuse as the last argument.
 */
#include "data/DesignTable.h"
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

// The variable is named after the row struct with Datas added. The key repeats the one in
// DesignRows.cpp: Id, but ID for the guild boss and MapId for the index table, so a new table
// needs an entry in both files.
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
