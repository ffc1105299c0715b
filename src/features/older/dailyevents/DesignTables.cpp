/*
 * Defines the table of daily events, whose rows are keyed by Id.
 */
#include "data/DesignTable.h"
#include "features/older/dailyevents/DailyEventPrototype.h"

namespace game {

OLD_DESIGN_TABLE(DailyEvents, "qm_daily_events_data", "Event", Id, Refuse)

}  // namespace game
