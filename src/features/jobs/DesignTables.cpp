/*
 * Defines the two tables of the job board, both with Id as their key.
 */
#include "data/DesignTable.h"
#include "features/jobs/BountyLevelPrototype.h"
#include "features/jobs/BountyTaskPrototype.h"

namespace game {

DESIGN_TABLE(BountyLevelDatas, "td_bounty_level_data", Id, Refuse)
DESIGN_TABLE(BountyTaskDatas, "td_bounty_task_data", Id, Refuse)

}  // namespace game
