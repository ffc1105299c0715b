#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct CostPrototype : engine::Row {
  std::string Id = Read("id");
  std::vector<int> Currency = Read("currency");
  std::vector<int> cost = Read("cost");
  int CostLimitType = Read("costLimitType");  // 1: the length of cost is the number of purchases allowed
};

extern Table<CostPrototype, std::string> CostDatas;

}  // namespace game
