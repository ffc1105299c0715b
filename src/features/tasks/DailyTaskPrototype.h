#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct DailyTaskPrototype : engine::Row {
  int Id = Read("id");
  int Group = Read("group");
  int Series = Read("series");
  int Sort = Read("sort");
  int TaskId = Read("taskId");
  // [chapter, area, stage] of the story stage that unlocks the task.
  std::vector<int> UnLocakStage = Read("unlockStage");
};

extern Table<DailyTaskPrototype> DailyTaskDatas;

}  // namespace game
