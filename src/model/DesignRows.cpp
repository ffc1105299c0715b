/*
 * Applies the row macro to UnlockPrototype, naming its Id field.
 */
#include "data/RowClass.h"
#include "model/UnlockPrototype.h"

namespace game {

DESIGN_ROW(UnlockPrototype, Id)

}  // namespace game
