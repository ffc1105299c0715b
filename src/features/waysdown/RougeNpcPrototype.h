#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct RougeNpcPrototype : engine::Row {
  int Id = Read("id");
  int MapId = Read("mapId");
  std::vector<int> Position = Read("position");  // anchor cell [x, y]
  int ElementId = Read("elementId");
  int NpcGroup = Read("npcGroup");
  int EventId = Read("eventId");  // the npc's event row; 0 none
  std::vector<int> UnLockId = Read("unlockId");
  int ExtraScore = Read("extraScore");
  int NpcType = Read("npcType");
};

extern Table<RougeNpcPrototype> RougeNpcPrototypeDatas;

}  // namespace game
