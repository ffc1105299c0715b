#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"
#include "features/campaign/StoryStages.h"

class DailyStoryInfo;

namespace game {

struct DailyPvePrototype : engine::Row {
  int Id = Read("id");
  int AreaNum = Read("areaNum");
  std::vector<int> UnLockStage = Read("unlockStage");
  std::string AreaIndex = Read("areaIndex");
  int LevelsAbove = Read("levelsAbove");  // of the enemies, above the player's squad
  float LevelsForStar = Read("levelsForStar");  // and more for each star above the first
  std::vector<int> StarsRewards = Read("starsRewards");
  std::string TemplateName = Read("prefab");
  std::string BattleDesc = Read("battleDesc");
  std::vector<int> AvailableUnitList = Read("availableUnitList");
  std::string UIIcon = Read("UIIcon");
  std::string MapIcon = Read("mapIcon");
  std::vector<int> EquipIds = Read("equipId");
  int EquipLevel = Read("equipLevel");
};

extern Table<DailyPvePrototype> DailyPveDatas;

// Who waits there for a squad of that strength, in the order of the battle's Formation.
std::vector<StoryEnemy> DailyEnemies(const DailyPvePrototype& trouble, int level, int stars);
// Who waits there today.
std::vector<StoryEnemy> DailyEnemies(const ::DailyStoryInfo& today);

}  // namespace game
