#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct ActivitySevenDayPrototype : engine::Row {
  int Id = Read("id");
  int Round = Read("round");
  int Day = Read("day");  // the day (1 to 7) on which the slot shows
  int Sort = Read("sort");
  int TaskID = Read("taskId");
};

extern Table<ActivitySevenDayPrototype> ActivitySevenDayDatas;

}  // namespace game
