#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct TurntablePrototype : engine::Row {
  int Id = Read("id");
  int StartType = Read("startType");
  int TurntableId = Read("turntableId");  // for wheels 1 and 2: the row of the reward table
  std::string RefreshCost = Read("refreshCost");
  std::string Name = Read("name");
  std::string Desc = Read("desc");
  std::string Animation = Read("animation");
  std::string BgAnimation = Read("bgAnimation");
};

extern Table<TurntablePrototype> TurntablePrototypeDatas;

}  // namespace game
