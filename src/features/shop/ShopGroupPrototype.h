#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct ShopGroupPrototype : engine::Row {
  int Id = Read("id");
  std::string NameKey = Read("nameKey");
  int Sort = Read("sort");
  std::vector<int> ShopList = Read("shopList");
  int Postion = Read("position");
  int Rarity = Read("rarity");
  int RefreshDays = Read("refreshDays");
};

extern Table<ShopGroupPrototype> ShopGroupDatas;

}  // namespace game
