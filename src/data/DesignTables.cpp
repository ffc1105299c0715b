/*
 * Defines the tables that the row headers declare extern, tying each to a document, a list in it,
 * a key member and a rule for repeated keys. A row type can serve several tables: PlayerLevelDatas
 * and PlayerLevels both hold PlayerLevelPrototype rows but read different documents, so a level
 * found in one may be absent from the other.
 */
#include "data/CostPrototype.h"
#include "data/DesignTable.h"
#include "data/EscalatingCost.h"
#include "data/ItemPrototype.h"
#include "data/LevelCurve.h"
#include "data/PlayerLevelPrototype.h"
#include "data/ResourcePrototype.h"
#include "data/RewardPoolPrototype.h"
#include "data/RewardPrototype.h"
#include "data/SystemPrototype.h"

namespace game {

DESIGN_TABLE(CostDatas, "td_cost_data", Id, Refuse)
OLD_DESIGN_TABLE(Costs, "qm_cost_data", "Costs", Id, Refuse)
DESIGN_TABLE(ItemDatas, "td_item_data", Id, Refuse)
DESIGN_TABLE(LevelCurves, "td_level_curve_data", Id, Refuse)
DESIGN_TABLE(PlayerLevelDatas, "td_player_level_data", Level, Refuse)
OLD_DESIGN_TABLE(PlayerLevels, "qm_player_level_data", "PlayerLevels", Level, Refuse)
DESIGN_TABLE(ResourceDatas, "td_resource_data", Id, Replace)
DESIGN_TABLE(RewardDatas, "td_rewards_data", Id, Refuse)
OLD_DESIGN_TABLE(RewardPools, "qm_reward_pool_data", "RewardPools", Id, Refuse)
DESIGN_TABLE(SystemDatas, "td_system_data", Id, Replace)

}  // namespace game
