/*
 * Reads one entry of an item's "from" list as three ids.
 */
#pragma once

#include "engine/io/Row.h"

namespace game {

struct ItemFromParam : engine::Row {
  int ChapterId = Read("chapterId");
  int AreaId = Read("areaId");
  int StageId = Read("stageId");
};

}  // namespace game
