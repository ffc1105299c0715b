/*
 * Defines the event tables that headers such as ActivityPrototype.h declare as extern, each with
 * its source name and key.
 */
#include "data/DesignTable.h"
#include "features/events/ActivityPrototype.h"
#include "features/events/FlowerLevelPrototype.h"
#include "features/events/FlowerPKPrototype.h"
#include "features/events/FlowerTimesPrototype.h"
#include "features/events/RoulettePrototype.h"
#include "features/events/SevendayRewardPrototype.h"
#include "features/events/TreePrototype.h"

namespace game {

// The three flower tables are set to Replace and the others to Refuse, so mind the last argument
// when copying a line.
DESIGN_TABLE(ActivityPrototypeDatas, "td_activity_data", Id, Refuse)
DESIGN_TABLE(FlowerLevelDatas, "td_flower_reward_data", Id, Replace)
DESIGN_TABLE(FlowerPKDatas, "td_flower_pk_reward_data", Id, Replace)
DESIGN_TABLE(FlowerTimesDatas, "td_flower_count_reward_data", Id, Replace)
DESIGN_TABLE(RoulettePrototypeDatas, "td_roulette_data", Id, Refuse)
DESIGN_TABLE(SevendayRewardDatas, "td_sevenday_reward_data", Id, Refuse)
DESIGN_TABLE(TreePrototypeDatas, "td_tree_data", Id, Refuse)

}  // namespace game
