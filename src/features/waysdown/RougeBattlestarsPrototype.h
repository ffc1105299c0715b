/*
 * Tells how many stars an enemy of a given level has.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct RougeBattlestarsPrototype : engine::Row {
  // The enemy's level, by which RougeStars finds the row.
  int Id = Read("id");
  int Stars = Read("stars");
  int RelicID = Read("relicId");
};

extern Table<RougeBattlestarsPrototype> RougeBattlestarsPrototypeDatas;

}  // namespace game
