/*
 * Ties each table variable that the task headers declare extern to the name of its data, with Id
 * as the field. The name is a plain string, so the compiler won't notice a misspelt one.
 */
#include "data/DesignTable.h"
#include "features/tasks/DailyTaskPrototype.h"
#include "features/tasks/DailyTotalRewardPrototype.h"
#include "features/tasks/MainTaskPrototype.h"
#include "features/tasks/MainTaskTotalRewardPrototype.h"
#include "features/tasks/TaskPrototype.h"

namespace game {

DESIGN_TABLE(DailyTaskDatas, "td_daily_task_data", Id, Refuse)
DESIGN_TABLE(DailyTotalRewardDatas, "td_daily_total_reward_data", Id, Refuse)
DESIGN_TABLE(MainTaskDatas, "td_main_task_data", Id, Refuse)
DESIGN_TABLE(MainTaskTotalRewardDatas, "td_main_task_total_reward_data", Id, Refuse)
DESIGN_TABLE(TaskDatas, "td_task_data", Id, Refuse)

}  // namespace game
