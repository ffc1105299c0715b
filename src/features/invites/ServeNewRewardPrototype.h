/*
 * Defines what the invited get for each task; TaskId leads to the wording in
 * ServeTaskPrototypeDatas.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct ServeNewRewardPrototype : engine::Row {
  int Id = Read("id");
  int TaskId = Read("taskId");
  std::vector<int> Rewards = Read("rewards");
};

extern Table<ServeNewRewardPrototype> ServeNewRewardPrototypeDatas;

}  // namespace game
