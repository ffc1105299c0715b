#pragma once

#include <vector>

#include "features/campaign/StoryStages.h"

namespace game {

struct RougeBattlePrototype;
struct RougeDetailPrototype;
struct RougeGuildBossPrototype;

// Who waits in a fight on a rogue-like map, all of whose enemies rise with its level.
std::vector<StoryEnemy> RougeEnemies(const RougeBattlePrototype& fight, int levelOfMap);
// Who stands around a guild's chief. They don't rise with a map.
std::vector<StoryEnemy> RougeEnemies(const RougeGuildBossPrototype& chief);
// How many stars an enemy of that level has.
int RougeStars(int level);
// How strong whoever waits with an npc is; 0 when there is no fight.
int RougeLevel(const RougeDetailPrototype& event, int levelOfMap);

}  // namespace game
