/*
 * Expands DESIGN_ROW once for each row type of the guild war, together with the name of its id
 * field. That name must be spelled as in the struct: ID for GvGAuraPrototype and GvGNPCPrototype,
 * Id for the others.
 */
#include "data/RowClass.h"
#include "features/guildwar/GuildBattlePvPFormationPrototype.h"
#include "features/guildwar/GuildBattlePvPItemPrototype.h"
#include "features/guildwar/GuildBattlePvPNoticePrototype.h"
#include "features/guildwar/GuildBattlePvPRewardPrototype.h"
#include "features/guildwar/GvGAuraPrototype.h"
#include "features/guildwar/GvGCityPrototype.h"
#include "features/guildwar/GvGNPCPrototype.h"
#include "features/guildwar/GvGSystemPrototype.h"
#include "features/guildwar/GvGTimePrototype.h"

namespace game {

DESIGN_ROW(GuildBattlePvPFormationPrototype, Id)
DESIGN_ROW(GuildBattlePvPItemPrototype, Id)
DESIGN_ROW(GuildBattlePvPNoticePrototype, Id)
DESIGN_ROW(GuildBattlePvPRewardPrototype, Id)
DESIGN_ROW(GvGAuraPrototype, ID)
DESIGN_ROW(GvGCityPrototype, Id)
DESIGN_ROW(GvGNPCPrototype, ID)
DESIGN_ROW(GvGSystemPrototype, Id)
DESIGN_ROW(GvGTimePrototype, Id)

}  // namespace game
