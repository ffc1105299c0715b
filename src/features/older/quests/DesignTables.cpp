/*
 * Defines the tables of quest slots and quest tasks, in which rows are found by Id.
 */
#include "data/DesignTable.h"
#include "features/older/quests/QuestSlotPrototype.h"
#include "features/older/quests/QuestTaskPrototype.h"

namespace game {

OLD_DESIGN_TABLE(QuestSlots, "qm_quest_slot_data", "QuestSlot", Id, Append)
OLD_DESIGN_TABLE(QuestTasks, "qm_quest_task_data", "QuestTasks", Id, Refuse)

}  // namespace game
