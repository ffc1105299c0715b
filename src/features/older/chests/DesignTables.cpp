/*
 * Ties the Chests table to "qm_chest_data", with Id as its key.
 */
#include "data/DesignTable.h"
#include "features/older/chests/ChestPrototype.h"

namespace game {

OLD_DESIGN_TABLE(Chests, "qm_chest_data", "Chests", Id, Replace)

}  // namespace game
