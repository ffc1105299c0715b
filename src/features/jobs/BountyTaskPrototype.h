#pragma once

#include "battle/sim/UnitEnums.h"
#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

// So many cards that have some stars, belong to a people, or are of a kind.
struct BountyRequireParam : engine::Row {
  enum { Star = 1, People, Kind };
  int Type = Read("type");
  int Param = Read("para");
  int Num = Read("num");

  // The table has numbers of its own for these.
  game::UnitType UnitType() const {
    using enum game::UnitType;
    return Param == 1 ? Tower : Param == 2 ? Hero : Unit;
  }
};

struct BountyTaskPrototype : engine::Row {
  int Id = Read("id");
  int Star = Read("star");  // stars of the job (the screens draw grades 1 to 10)
  std::string Name = Read("name");
  int UnitNum = Read("unitNum");
  std::vector<BountyRequireParam> RequireList = Read("require");
  int Weight = Read("weight");
  std::vector<int> Rewards = Read("reward");
  int CostTime = Read("costTime");  // duration of the job in seconds
};

extern Table<BountyTaskPrototype> BountyTaskDatas;

}  // namespace game
