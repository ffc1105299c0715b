/*
 * Defines the tasks that the reward rows refer to by TaskId; Count becomes the goal of an
 * inviter's task only.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct ServeTaskPrototype : engine::Row {
  int Id = Read("id");
  int FinishType = Read("finishType");
  int Count = Read("count");
  int TaskType = Read("taskType");
  std::vector<int> TaskParam = Read("taskParam");
  std::string TaskDesc = Read("taskDesc");
};

extern Table<ServeTaskPrototype> ServeTaskPrototypeDatas;

}  // namespace game
