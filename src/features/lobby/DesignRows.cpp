/*
 * Registers OnLineRewardPrototype as a design data row with Id as its key.
 */
#include "data/RowClass.h"
#include "features/lobby/OnLineRewardPrototype.h"

namespace game {

DESIGN_ROW(OnLineRewardPrototype, Id)

}  // namespace game
