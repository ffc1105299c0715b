/*
 * Defines the tables of push gifts and of the conditions they refer to, both keyed by Id.
 */
#include "data/DesignTable.h"
#include "features/parcels/PushGiftConditionPrototype.h"
#include "features/parcels/PushGiftPrototype.h"

namespace game {

DESIGN_TABLE(PushGiftConditionDatas, "td_push_gift_condition_data", Id, Refuse)
DESIGN_TABLE(PushGiftDatas, "td_push_gift_data", Id, Refuse)

}  // namespace game
