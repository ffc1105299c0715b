#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct RougeConditionPrototype : engine::Row {
  int Id = Read("id");
  // 1 events unlocked, 2 a cell revealed, 3 an exploration score reached, 4 npcs unlocked.
  int UnlockType = Read("unlockType");
  // Type 1 and 4: the ids that must all be unlocked; type 2: map id, x, y; type 3: map id, minimum score.
  std::vector<int> UnlockPara = Read("unlockPara");
};

extern Table<RougeConditionPrototype> RougeConditionPrototypeDatas;

}  // namespace game
