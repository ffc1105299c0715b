/*
 * Defines the tables of the invite feature and ties each to its data and key column:
 * ServeCodePrototypeDatas is looked up by TypeId, the other three by Id.
 */
#include "data/DesignTable.h"
#include "features/invites/ServeCodePrototype.h"
#include "features/invites/ServeNewRewardPrototype.h"
#include "features/invites/ServeOldRewardPrototype.h"
#include "features/invites/ServeTaskPrototype.h"

namespace game {

DESIGN_TABLE(ServeCodePrototypeDatas, "td_serve_code_data", TypeId, Refuse)
DESIGN_TABLE(ServeNewRewardPrototypeDatas, "td_serve_new_reward_data", Id, Refuse)
DESIGN_TABLE(ServeOldRewardPrototypeDatas, "td_serve_old_reward_data", Id, Refuse)
DESIGN_TABLE(ServeTaskPrototypeDatas, "td_serve_task_data", Id, Refuse)

}  // namespace game
