#include "data/DesignTable.h"
#include "features/guildboss/GuildBossPrototype.h"
#include "features/guildboss/GuildBossScoreRewardPrototype.h"

namespace game {

DESIGN_TABLE(GuildBossPrototypeDatas, "td_guild_boss_data", BossId, Refuse)
DESIGN_TABLE(GuildBossScoreRewardPrototypeDatas, "td_guild_boss_score_reward_data", Id, Refuse)

}  // namespace game
