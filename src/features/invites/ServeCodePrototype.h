/*
 * Defines rows of conditions by TypeId; LevelOfInviters reads row 2 for its level.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct ServeCodePrototype : engine::Row {
  int TypeId = Read("typeId");
  int Condition = Read("condition");
};

extern Table<ServeCodePrototype> ServeCodePrototypeDatas;

}  // namespace game
