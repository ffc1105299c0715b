#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct SevenDayPrototype : engine::Row {
  int Id = Read("id");
  int Round = Read("round");
  int Sort = Read("sort");
  int Day = Read("day");  // day of the round, 1 to 7
  int TaskID = Read("taskId");
};

extern Table<SevenDayPrototype> SevenDayDatas;          // of the player's first week
extern Table<SevenDayPrototype> ActivitySevenDayDatas;  // of the event

}  // namespace game
