/*
 * Gives the rows of the task table typed fields, each filled from its named column when the row is
 * made.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct TaskPrototype : engine::Row {
  int Id = Read("id");
  int RecordType = Read("recordType");
  int Type = Read("type");
  std::vector<int> TaskParam = Read("taskPara");
  std::vector<int> Rewards = Read("rewards");
  std::string TaskDesc = Read("taskDesc");
  int Progress = Read("progress");
};

extern Table<TaskPrototype> TaskDatas;

}  // namespace game
