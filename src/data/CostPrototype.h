#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct CostPrototype : engine::Row {
  std::string Id = Read("id");
  std::vector<int> Currency = Read("currency");
  std::vector<int> cost = Read("cost");
  int CostLimitType = Read("costLimitType");  // 1: the length of cost is the number of purchases allowed

  // How many more can be bought: the table has a price for each.
  int Left(int alreadyBought) const { return static_cast<int>(cost.size()) - alreadyBought; }
};

extern Table<CostPrototype, std::string> CostDatas;

}  // namespace game
