#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct RougeMapPrototype : engine::Row {
  int Id = Read("id");
  // Footprint size: 0 none, 1 the anchor cell, n > 1 every cell within Manhattan distance n − 1.
  int Acreage = Read("acreage");
  std::string Icon = Read("icon");
  int ShowPriority = Read("showPriority");
  std::vector<int> ImpactArea = Read("impactArea");
  int Offset = Read("offset");
  int SourceType = Read("sourceType");
  // 1: a terrain tile of this element can be walked on; any other value blocks.
  int MoveType = Read("moveType");
  std::vector<std::string> Scale = Read("scale");
  std::string AnimationTemplateName = Read("animationName");
};

extern Table<RougeMapPrototype> RougeMapPrototypeDatas;

}  // namespace game
