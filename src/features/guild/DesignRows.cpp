/*
 * Registers the guild's design row types, naming for each the member that identifies a row.
 */
#include "data/RowClass.h"
#include "features/guild/GuildAirshipPrototype.h"
#include "features/guild/GuildBadgeBgPrototype.h"
#include "features/guild/GuildBadgePrototype.h"
#include "features/guild/GuildBossPrototype.h"
#include "features/guild/GuildBossScoreRewardPrototype.h"
#include "features/guild/GuildFlagPrototype.h"
#include "features/guild/GuildJobPrototype.h"
#include "features/guild/GuildLevelPrototype.h"
#include "features/guild/GuildPermissionPrototype.h"
#include "features/guild/GuildTechCostPrototype.h"
#include "features/guild/GuildTechLevelPrototype.h"
#include "features/guild/GuildTechPrototype.h"
#include "features/guild/GuildbuildingPrototype.h"

namespace game {

// Bosses are identified by BossId, all the others by Id. The boss, boss score reward and tech
// level rows are registered here without a table in this folder's DesignTables.cpp; the other ten
// have one there, and the key named in both places should stay the same.
DESIGN_ROW(GuildAirshipPrototype, Id)
DESIGN_ROW(GuildBadgeBgPrototype, Id)
DESIGN_ROW(GuildBadgePrototype, Id)
DESIGN_ROW(GuildBossPrototype, BossId)
DESIGN_ROW(GuildBossScoreRewardPrototype, Id)
DESIGN_ROW(GuildFlagPrototype, Id)
DESIGN_ROW(GuildJobPrototype, Id)
DESIGN_ROW(GuildLevelPrototype, Id)
DESIGN_ROW(GuildPermissionPrototype, Id)
DESIGN_ROW(GuildTechCostPrototype, Id)
DESIGN_ROW(GuildTechLevelPrototype, Id)
DESIGN_ROW(GuildTechPrototype, Id)
DESIGN_ROW(GuildbuildingPrototype, Id)

}  // namespace game
