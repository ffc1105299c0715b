/*
 * A row of turntable levels; besides its Id it is found by TowerId and Level together.
 */
#pragma once

#include "engine/io/Row.h"

namespace game {

struct TurntableLevelPrototype : engine::Row {
  int Id = Read("id");
  int Level = Read("level");
  int Count = Read("count");
  int TurntableId = Read("turntableId");
  int TowerId = Read("towerId");
};

}  // namespace game
