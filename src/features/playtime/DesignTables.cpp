#include "data/DesignTable.h"
#include "features/playtime/OnLineRewardPrototype.h"

namespace game {

DESIGN_TABLE(OnLineRewardDatas, "td_online_reward_data", Id, Refuse)

}  // namespace game
