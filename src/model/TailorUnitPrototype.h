#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct TailorUnitPrototype : engine::Row {
  int Id = Read("id");  // row id; the id of ERewardType TailorUnit (11) rewards and of type-11 box choices
  std::string BaseUnit = Read("baseUnit");
  int BaseUnitId = Read("baseUnitID");
  int Level = Read("level");
  int Star = Read("star");
};

extern Table<TailorUnitPrototype> TailorUnitDatas;

}  // namespace game
