/*
 * Defines the table of guest cards, bound to td_monthcard_data and keyed by ID.
 */
#include "data/DesignTable.h"
#include "features/guestcards/MonthCardPrototype.h"

namespace game {

DESIGN_TABLE(MonthCardDatas, "td_monthcard_data", ID, Refuse)

}  // namespace game
