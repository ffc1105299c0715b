#pragma once

#include <optional>
#include <string>
#include <vector>

#include "battle/sim/BattleId.h"

namespace game {

struct HeroData;
struct MainStoryAreaPrototype;
struct Price;

// None for a place that isn't on the map.
const MainStoryAreaPrototype* FindStoryArea(const BattleId& id);
// What a stage brings when it is won for the first time: rows of the reward table.
std::vector<int> StoryRewards(const BattleId& id);

// Who waits in a battle of the story or beside it, in the order of its Formation.
struct StoryEnemy {
  std::string Unit;
  int Level, Star;
};
std::vector<StoryEnemy> StoryEnemies(const BattleId& id);
// The first stage, of the story or beside it, that has this battle.
std::optional<BattleId> StageOf(const std::string& battle);
// Whoever beats the player celebrates it, and is weaker next time: so many levels after so many defeats.
int HelpAfter(int defeats);
std::vector<StoryEnemy> Weakened(std::vector<StoryEnemy> enemies, int levels);
int StoryHelp(const BattleId& id);  // until he has won
std::vector<std::shared_ptr<HeroData>> StoryEnemyCards(const BattleId& id);

// A term: of the battles of the day, too.
std::string StoryTitle(const BattleId& id);
Price StoryPrice(const BattleId& id);

}  // namespace game
