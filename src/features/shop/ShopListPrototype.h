#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct ShopListPrototype : engine::Row {
  int Id = Read("id");
  std::string Des = Read("desc");
  std::vector<int> MerchPositionList = Read("merchPositionList");
  int RefreshDays = Read("refreshDays");  // where new goods come less often than to the rest of its group
};

extern Table<ShopListPrototype> ShopListDatas;

}  // namespace game
