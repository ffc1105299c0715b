/*
 * Defines the battle's design tables and ties each to the name of its data, the member that keys
 * its rows and a choice between Refuse and Replace. Headers declare these objects extern, so a
 * table that is renamed must change in both places. Beside them stands a lookup for guild
 * technology levels, which goes by two columns instead of the key.
 */
#include "battle/sim/AbilityPrototype.h"
#include "battle/sim/ArmyPrototype.h"
#include "battle/sim/AttackRangePrototype.h"
#include "battle/sim/AuraPrototype.h"
#include "battle/sim/BuffPrototype.h"
#include "battle/sim/BuffTablePrototype.h"
#include "battle/sim/EquipSkillPrototype.h"
#include "battle/sim/GuildTechLevelPrototype.h"
#include "battle/sim/GvGAuraPrototype.h"
#include "battle/sim/MoveSpeedPrototype.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/RelicAbilityPrototype.h"
#include "battle/sim/RelicStarAblityPrototype.h"
#include "battle/sim/ResourceRatePrototype.h"
#include "battle/sim/RougeBuffPrototype.h"
#include "battle/sim/RougeGuildBossPrototype.h"
#include "battle/sim/UnitAbilityCostPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "data/DesignTable.h"

namespace game {

// The old form takes one string more, which repeats the variable's name. The key is spelled as the
// row's struct spells it: ID for GvGAuraDatas, Unit for UnitAbilityCosts.
OLD_DESIGN_TABLE(Abilities, "qm_ability_data", "Abilities", Id, Replace)
OLD_DESIGN_TABLE(Armies, "qm_army_data", "Armies", Id, Refuse)
OLD_DESIGN_TABLE(AttackRanges, "qm_attack_range_data", "AttackRanges", Id, Refuse)
DESIGN_TABLE(AuraDatas, "td_aura_data", Id, Refuse)
DESIGN_TABLE(BuffDatas, "td_buff_data", Id, Replace)
OLD_DESIGN_TABLE(BuffTables, "qm_buff_table_data", "BuffTables", Id, Refuse)
DESIGN_TABLE(EquipSkillDatas, "td_equip_skill_data", Id, Replace)
DESIGN_TABLE(GuildTechLevelPrototypeDatas, "td_guild_tech_level_data", Id, Refuse)
DESIGN_TABLE(GvGAuraDatas, "td_gvg_buff_data", ID, Refuse)
DESIGN_TABLE(MoveSpeeds, "qm_move_speed_data", Id, Refuse)
DESIGN_TABLE(PvEBattles, "td_pve_battle_data", Id, Refuse)
DESIGN_TABLE(RelicAbilityDatas, "td_relic_ability_data", Id, Replace)
DESIGN_TABLE(RelicStarAblityDatas, "td_relic_stars_abliity_data", Id, Replace)
DESIGN_TABLE(ResourceRates, "qm_resource_rate_data", Id, Refuse)
DESIGN_TABLE(RougeBuffPrototypeDatas, "td_rouge_buff_data", Id, Refuse)
DESIGN_TABLE(RougeGuildBossPrototypeDatas, "td_rouge_guild_boss_data", ID, Refuse)
OLD_DESIGN_TABLE(UnitAbilityCosts, "qm_unit_ability_cost_data", "UnitAbilityCosts", Unit, Replace)
DESIGN_TABLE(Units, "td_unit_data", Id, Replace)

const GuildTechLevelPrototype* GetGuildTechLevelProto(int techId, int level) {
  // The table is keyed by Id, so a technology and its level have to be searched for: 3 and 2 match
  // only a row with TechId 3 and TechLevel 2, whatever its Id.
  return GuildTechLevelPrototypeDatas.FindFirst(
      [&](const GuildTechLevelPrototype& row) { return row.TechId == techId && row.TechLevel == level; });
}

}  // namespace game
