/*
 * Declares the design table HintPools with its fields Id and Refuse.
 */
#include "battle/screen/HintPool.h"
#include "data/DesignTable.h"

namespace game {

OLD_DESIGN_TABLE(HintPools, "qm_hint_pool_data", "HintPools", Id, Refuse)

}  // namespace game
