#pragma once

#include <string>
#include <vector>

#include "battle/sim/BattleId.h"

namespace game {

struct HeroData;
struct MainStoryAreaPrototype;
struct Price;
struct PvEBattlePrototype;

// None for a place that isn't on the map.
const MainStoryAreaPrototype* FindStoryArea(const BattleId& id);
// What a stage brings when it is won for the first time: rows of the reward table.
std::vector<int> StoryRewards(const BattleId& id);

// Who waits in a battle of the story or beside it, in the order of its Formation.
struct StoryEnemy {
  std::string Unit;
  int Level, Star;
};
// The enemies of a battle. Each defeat of the player there lowers their levels by one, by three at most,
// until he has won.
std::vector<StoryEnemy> StoryEnemies(const PvEBattlePrototype& battle, int defeats = 0);
int StoryHelp(const BattleId& id);  // by how many levels they are lower now
std::vector<std::shared_ptr<HeroData>> StoryEnemyCards(const BattleId& id);

// A term: of the battles of the day, too.
std::string StoryTitle(const BattleId& id);
Price StoryPrice(const BattleId& id);

}  // namespace game
