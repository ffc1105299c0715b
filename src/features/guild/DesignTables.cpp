/*
 * Defines the guild's design tables, tying each table object to the name of its data, its key
 * member and the Refuse option.
 */
#include "data/DesignTable.h"
#include "features/guild/GuildAirshipPrototype.h"
#include "features/guild/GuildBadgeBgPrototype.h"
#include "features/guild/GuildBadgePrototype.h"
#include "features/guild/GuildFlagPrototype.h"
#include "features/guild/GuildJobPrototype.h"
#include "features/guild/GuildLevelPrototype.h"
#include "features/guild/GuildPermissionPrototype.h"
#include "features/guild/GuildTechCostPrototype.h"
#include "features/guild/GuildTechPrototype.h"
#include "features/guild/GuildbuildingPrototype.h"

namespace game {

// The data names are plain strings, so the compiler won't notice a misspelt one. They can't be
// derived from the object names by a single rule either: badgeBg keeps its capital, while the
// building table has an underscore before "building" that its object name lacks. All of these
// tables are keyed by Id.
DESIGN_TABLE(GuildAirshipPrototypeDatas, "td_guild_airship_data", Id, Refuse)
DESIGN_TABLE(GuildBadgeBgPrototypeDatas, "td_guild_badgeBg_data", Id, Refuse)
DESIGN_TABLE(GuildBadgePrototypeDatas, "td_guild_badge_data", Id, Refuse)
DESIGN_TABLE(GuildbuildingPrototypeDatas, "td_guild_building_data", Id, Refuse)
DESIGN_TABLE(GuildFlagPrototypeDatas, "td_guild_flag_data", Id, Refuse)
DESIGN_TABLE(GuildJobPrototypeDatas, "td_guild_job_data", Id, Refuse)
DESIGN_TABLE(GuildLevelPrototypeDatas, "td_guild_level_data", Id, Refuse)
DESIGN_TABLE(GuildPermissionPrototypeDatas, "td_guild_permission_data", Id, Refuse)
DESIGN_TABLE(GuildTechCostPrototypeDatas, "td_guild_tech_cost_data", Id, Refuse)
DESIGN_TABLE(GuildTechPrototypeDatas, "td_guild_tech_data", Id, Refuse)

}  // namespace game
