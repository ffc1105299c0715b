#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct ShopItemPrototype;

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

constexpr int DiamondGroup = 6;  // for real money
constexpr int GoldGroup = 7;     // what is bought there counts for tasks of its own

// After how many days the player can buy as much of it as at first; 0 for never.
int DaysUntilAnew(const ShopItemPrototype& item, const ShopGroupPrototype& group);

// When there is something new on shelves that are filled every so many days.
int64_t NextGoods(int days, int64_t now);

}  // namespace game
