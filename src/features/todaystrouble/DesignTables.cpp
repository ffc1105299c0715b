/*
 * Defines the table of daily chapters, with Id as key.
 */
#include "data/DesignTable.h"
#include "features/todaystrouble/DailyPvePrototype.h"

namespace game {

DESIGN_TABLE(DailyPveDatas, "td_daily_pve_data", Id, Refuse)

}  // namespace game
