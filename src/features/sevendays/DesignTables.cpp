/*
 * Defines the tables of both weeks, the player's first and the event, each tied to the name of its
 * data and to Id, by which the rows are found.
 */
#include "data/DesignTable.h"
#include "features/sevendays/SevenDayBoxPrototype.h"
#include "features/sevendays/SevenDayPreviewPrototype.h"
#include "features/sevendays/SevenDayPrototype.h"

namespace game {

DESIGN_TABLE(ActivitySevenDayDatas, "td_activity_7day_data", Id, Refuse)
DESIGN_TABLE(ActivitySevenDayPreviewDatas, "td_activity_7day_preview_data", Id, Refuse)
DESIGN_TABLE(SevenDayBoxDatas, "td_weekly_reward_box_data", Id, Refuse)
DESIGN_TABLE(SevenDayDatas, "td_weekly_reward_data", Id, Refuse)
DESIGN_TABLE(SevenDayPreviewDatas, "td_weekly_reward_preview_data", Id, Refuse)

}  // namespace game
