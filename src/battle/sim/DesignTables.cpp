#include "battle/sim/AbilityPrototype.h"
#include "battle/sim/ArmyPrototype.h"
#include "battle/sim/AttackRangePrototype.h"
#include "battle/sim/BuffPrototype.h"
#include "battle/sim/BuffTablePrototype.h"
#include "battle/sim/MoveSpeedPrototype.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/ResourceRatePrototype.h"
#include "battle/sim/UnitAbilityCostPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "data/DesignTable.h"

namespace game {

OLD_DESIGN_TABLE(Abilities, "qm_ability_data", "Abilities", Id, Replace)
OLD_DESIGN_TABLE(Armies, "qm_army_data", "Armies", Id, Refuse)
OLD_DESIGN_TABLE(AttackRanges, "qm_attack_range_data", "AttackRanges", Id, Refuse)
DESIGN_TABLE(BuffDatas, "td_buff_data", Id, Replace)
OLD_DESIGN_TABLE(BuffTables, "qm_buff_table_data", "BuffTables", Id, Refuse)
DESIGN_TABLE(MoveSpeeds, "qm_move_speed_data", Id, Refuse)
DESIGN_TABLE(PvEBattles, "td_pve_battle_data", Id, Refuse)
DESIGN_TABLE(ResourceRates, "qm_resource_rate_data", Id, Refuse)
OLD_DESIGN_TABLE(UnitAbilityCosts, "qm_unit_ability_cost_data", "UnitAbilityCosts", Unit, Replace)
DESIGN_TABLE(Units, "td_unit_data", Id, Replace)

}  // namespace game
