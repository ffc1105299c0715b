/*
 * Registers the advert row for the design data, by Id.
 */
#include "data/RowClass.h"
#include "platform/ADPrototype.h"

namespace game {

DESIGN_ROW(ADPrototype, Id)

}  // namespace game
