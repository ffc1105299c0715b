#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

// A card as rewards hold it: with a level and stars.
struct TailorUnitPrototype : engine::Row {
  int Id = Read("id");  // what rewards of the type TailorUnit name
  std::string BaseUnit = Read("baseUnit");
  int BaseUnitId = Read("baseUnitID");
  int Level = Read("level");
  int Star = Read("star");
};

extern Table<TailorUnitPrototype> TailorUnitDatas;

}  // namespace game
