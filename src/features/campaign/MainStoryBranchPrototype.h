#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct MainStoryBranchPrototype : engine::Row {
  int Id = Read("id");
  int MainStoryId = Read("mainstoryId");
  int Sort = Read("sort");
  std::vector<int> UnlockStage = Read("unlockStage");
  std::string AreaIndex = Read("areaIndex");
  std::vector<int> StarsRewards = Read("starsRewards");
  // Level of the enemy hero at each formation position (entry k - 1 for position k).
  std::vector<int> BranchBattleLv = Read("branchBattleLv");
  std::vector<int> BranchBattleStar = Read("branchBattleStar");
  std::string BattleDesc = Read("battleDesc");
};

extern Table<MainStoryBranchPrototype> MainStoryBranchDatas;

}  // namespace game
