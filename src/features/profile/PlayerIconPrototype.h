#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct PlayerIconPrototype : engine::Row {
  int Id = Read("id");
  std::string Icon = Read("icon");
  // 1 or 2: the icon is offered in the icon picker; any other value: never offered.
  int unlockType = Read("unlockType");
  std::vector<int> unlockPara = Read("unlockPara");
  std::vector<int> showParam = Read("ShowPara");
};

extern Table<PlayerIconPrototype> PlayerIconDatas;

}  // namespace game
