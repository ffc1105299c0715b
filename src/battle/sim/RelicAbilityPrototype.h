#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct RelicAbilityPrototype : engine::Row {
  int Id = Read("id");
  int Type = Read("type");
  std::vector<int> Param = Read("para");
};

extern Table<RelicAbilityPrototype> RelicAbilityDatas;

}  // namespace game
