#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct FlowerLevelPrototype : engine::Row {
  int Id = Read("id");
  int Exp = Read("Exp");  // intimacy experience shown as the full mark of this level; 0 marks the top level
  std::vector<int> NPC1Reward = Read("NPC1Reward");
  std::vector<int> NPC2Reward = Read("NPC2Reward");
};

extern Table<FlowerLevelPrototype> FlowerLevelDatas;

}  // namespace game
