#pragma once

#include "engine/io/Row.h"

namespace game {

struct CommonParam : engine::Row {
  int Type = Read("itemType");
  int Id = Read("itemId");
  int Num = Read("itemNum");
};

}  // namespace game
