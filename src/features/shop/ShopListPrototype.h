#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct ShopListPrototype : engine::Row {
  int Id = Read("id");
  std::string Des = Read("desc");
  std::vector<int> MerchPositionList = Read("merchPositionList");
};

extern Table<ShopListPrototype> ShopListDatas;

}  // namespace game
