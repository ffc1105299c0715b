#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct RougeTerrainPrototype : engine::Row {
  int Id = Read("id");
  int MapId = Read("mapId");
  std::vector<int> Position = Read("position");  // anchor cell [x, y]
  int ElementId = Read("elementId");
};

extern Table<RougeTerrainPrototype> RougeTerrainPrototypeDatas;

}  // namespace game
