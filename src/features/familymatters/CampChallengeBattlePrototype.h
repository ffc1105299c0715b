#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"
#include "features/campaign/StoryStages.h"

namespace game {

struct CampChallengeBattlePrototype : engine::Row {
  int Id = Read("id");
  int Race = Read("race");
  int Floor = Read("floor");
  std::string Battle = Read("battle");
  int BattleLevel = Read("battleLevel");
  int BattleStar = Read("battleStar");
  std::vector<int> MeantFor = Read("meantFor");  // a squad's level and stars
  std::vector<int> Reward = Read("reward");
  std::vector<int> EquipIds = Read("equipId");
  int EquipLevel = Read("equipLevel");
  int RelicId = Read("relicId");
};

extern Table<CampChallengeBattlePrototype> CampChallengeBattleDatas;

const CampChallengeBattlePrototype* FindCampChallengeBattlePrototype(int race, int floor);

// Who waits there, in the order of the battle's Formation.
std::vector<StoryEnemy> CampEnemies(const CampChallengeBattlePrototype& floor);

}  // namespace game
