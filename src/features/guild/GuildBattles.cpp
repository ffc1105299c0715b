/*
 * Sets up the guild boss as a battle mode that uses row 1 of its table, whatever the battle id.
 */
#include "battle/modes/BattleMode.h"
#include "features/guild/GuildBossPrototype.h"

namespace game {

static const BattleMode boss(BattleType::GuildBoss,
                             {.Row = [](const BattleId&) -> const AbstractBattlePrototype* {
                               return GuildBossPrototypeDatas.Find(1);
                             }});

}  // namespace game
