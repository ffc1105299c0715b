/*
 * Registers EnemyAiPrototype as a design row identified by its Id.
 */
#include "battle/actions/EnemyAiPrototype.h"
#include "data/RowClass.h"

namespace game {

DESIGN_ROW(EnemyAiPrototype, Id)

}  // namespace game
