/*
 * Rows that tie a wheel at one level to a reward row, so its prizes can change with the level.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct TurntableLevelPrototype : engine::Row {
  int Id = Read("id");
  int Level = Read("level");
  int Count = Read("count");
  int TurntableId = Read("turntableId");
  // Compared with the wheel's id.
  int TowerId = Read("towerId");
};

extern Table<TurntableLevelPrototype> TurntableLevelPrototypeDatas;

const TurntableLevelPrototype* GetTurntableLevelPrototypeByTypeAndLevel(int type, int level);

}  // namespace game
