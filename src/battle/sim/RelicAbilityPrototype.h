#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

// What an ability of relics does. Its parameters depend on that.
enum class ERelicType {
  CAMP_DAMAGE = 1,
  POWER_RATE = 3,
  TOWER_CD_RATE,
  INIT_POWER,
  MULT_CAMP_ADD,
  ROAR,
  UNIT_TYPE_CD_RATE,
  UNIT_ATTR_ADD_RATE,
  REDUCE_UNIT_COST,
  MULT_CAMP_ATTRADD
};

struct RelicAbilityPrototype : engine::Row {
  int Id = Read("id");
  int Type = Read("type");
  std::vector<int> Param = Read("para");
};

extern Table<RelicAbilityPrototype> RelicAbilityDatas;

}  // namespace game
