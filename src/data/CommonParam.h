#pragma once

#include "engine/io/Row.h"

namespace game {

// So many of something: Type is a kind of reward (ERewardType), Id a row of its table.
struct CommonParam : engine::Row {
  int Type = Read("itemType");
  int Id = Read("itemId");
  int Num = Read("itemNum");

  // As rewards and prices travel.
  std::vector<int> GetList() const { return {Type, Id, Num}; }
};

}  // namespace game
