/*
 * Names the row types of main, daily, bounty and quest tasks for DESIGN_ROW, each with Id as its
 * field. A new type needs its header as well as its line here. The bounty and quest tables
 * themselves are not among those in DesignTables.cpp.
 */
#include "data/RowClass.h"
#include "features/tasks/BountyLevelPrototype.h"
#include "features/tasks/BountyTaskPrototype.h"
#include "features/tasks/DailyTaskPrototype.h"
#include "features/tasks/DailyTotalRewardPrototype.h"
#include "features/tasks/MainTaskPrototype.h"
#include "features/tasks/MainTaskTotalRewardPrototype.h"
#include "features/tasks/QuestSlotPrototype.h"
#include "features/tasks/QuestTaskPrototype.h"
#include "features/tasks/TaskPrototype.h"

namespace game {

DESIGN_ROW(BountyLevelPrototype, Id)
DESIGN_ROW(BountyTaskPrototype, Id)
DESIGN_ROW(DailyTaskPrototype, Id)
DESIGN_ROW(DailyTotalRewardPrototype, Id)
DESIGN_ROW(MainTaskPrototype, Id)
DESIGN_ROW(MainTaskTotalRewardPrototype, Id)
DESIGN_ROW(QuestSlotPrototype, Id)
DESIGN_ROW(QuestTaskPrototype, Id)
DESIGN_ROW(TaskPrototype, Id)

}  // namespace game
