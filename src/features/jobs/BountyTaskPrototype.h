#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct BountyRequireParam : engine::Row {
  int Type = Read("type");
  int Param = Read("para");
  int Num = Read("num");
};

struct BountyTaskPrototype : engine::Row {
  int Id = Read("id");
  int Star = Read("star");  // star grade of the mission (the screens draw grades 1 to 10)
  std::string Name = Read("name");
  int UnitNum = Read("unitNum");
  std::vector<BountyRequireParam> RequireList = Read("require");
  int Weight = Read("weight");
  std::vector<int> Rewards = Read("reward");
  int CostTime = Read("costTime");  // duration of the mission in seconds
};

extern Table<BountyTaskPrototype> BountyTaskDatas;

}  // namespace game
