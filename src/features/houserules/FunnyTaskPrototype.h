/*
 * Defines the rows for the wishes that a house rule draws from its TaskPool; Rewards refers to
 * RewardDatas.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct FunnyTaskPrototype : engine::Row {
  int Id = Read("id");
  int TaskType = Read("taskType");
  std::vector<int> TaskParam = Read("taskPara");
  std::vector<int> Rewards = Read("reards");
  std::string TaskDesc = Read("taskDesc");
};

extern Table<FunnyTaskPrototype> FunnyTaskBattleDatas;

}  // namespace game
