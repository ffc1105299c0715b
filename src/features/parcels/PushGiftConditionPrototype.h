#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct PushGiftConditionPrototype : engine::Row {
  int Id = Read("id");
  int ConditionType = Read("conditionType");
  std::vector<int> Params = Read("params");
  int Level = Read("level");
  int Priority = Read("priority");
};

extern Table<PushGiftConditionPrototype> PushGiftConditionDatas;

}  // namespace game
