#pragma once

#include "engine/io/Row.h"

namespace game {

struct RougeDecoratePrototype : engine::Row {
  int Id = Read("id");
  int MapId = Read("mapId");
  std::vector<int> Position = Read("position");  // anchor cell [x, y]
  int ElementId = Read("elementId");
};

}  // namespace game
