#include "battle/sim/driver/BattleRows.h"
#include "features/guild/GuildBossPrototype.h"

namespace game {

static const BattleRows boss(BattleType::GuildBoss, [](const BattleId&) -> const AbstractBattlePrototype* {
  return GuildBossPrototypeDatas.Find(1);
});

}  // namespace game
