#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"
#include "features/campaign/StoryStages.h"

namespace game {

struct TowerChallengeBattlePrototype : engine::Row {
  int Id = Read("id");
  std::string Battle = Read("battle");
  // Enemy level by formation slot; slot 4 is the enemy hero, slot 5 the enemy tower.
  std::vector<int> BattleLevel = Read("battleLevel");
  std::vector<int> BattleStar = Read("battleStar");
  std::vector<int> MeantFor = Read("meantFor");  // a squad's level and stars
  std::vector<int> Rewards = Read("reward");
  int StaminaCost = Read("staminaCost");
  int RelicId = Read("relicId");
  std::vector<int> EquipIds = Read("equipId");
  int EquipLevel = Read("equipLevel");
};

extern Table<TowerChallengeBattlePrototype> TowerChallengeBattleDatas;

// Who waits there, in the order of the battle's Formation.
std::vector<StoryEnemy> TowerEnemies(const TowerChallengeBattlePrototype& floor);

}  // namespace game
