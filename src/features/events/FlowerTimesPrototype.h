#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct FlowerTimesPrototype : engine::Row {
  int Id = Read("id");  // count reward id; ids run from 1 upwards in the order of rising Times
  int Times = Read("Times");
  std::vector<int> Reward = Read("Reward");
};

extern Table<FlowerTimesPrototype> FlowerTimesDatas;

}  // namespace game
