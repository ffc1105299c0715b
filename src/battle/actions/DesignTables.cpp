/*
 * Defines the EnemyAis table, whose rows are found by Id.
 */
#include "battle/actions/EnemyAiPrototype.h"
#include "data/DesignTable.h"

namespace game {

OLD_DESIGN_TABLE(EnemyAis, "qm_enemy_ai_data", "EnemyAis", Id, Refuse)

}  // namespace game
