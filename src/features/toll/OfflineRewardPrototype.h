#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct OfflineRewardPrototype : engine::Row {
  int Id = Read("id");
  int TaskChapterRequire = Read("taskChapterRequire");
  // Idle hours that must have been banked in the preceding chapter before entering this chapter.
  int OfflineTimeRequire = Read("offlineTimeRequire");
  int AirShipLevel = Read("airShipLevel");
  std::vector<int> Reward1 = Read("reward1");
  int Reward1CycleTime = Read("reward1CycleTime");  // seconds per cycle of reward 1
  std::vector<int> Reward2 = Read("reward2");
  int Reward2CycleTime = Read("reward2CycleTime");  // seconds per roll of reward 2
  std::vector<int> Reward3 = Read("reward3");
  int Reward3CycleTime = Read("reward3CycleTime");  // seconds per cycle of reward 3
  int HeroNum = Read("heroNum");
  std::vector<int> Reward2Probability = Read("reward2Probability");
  std::vector<int> MapPos = Read("mapPos");
};

extern Table<OfflineRewardPrototype> OfflineRewardDatas;

}  // namespace game
