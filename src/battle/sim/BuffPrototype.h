#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct BuffPrototype : engine::Row {
  int Id = Read("Id");
  int Type = Read("Type");
  int SubType = Read("SubType");
  std::vector<int> EffectArmy = Read("EffectArmy");  // armies affected: 0 any, 1 the player's, 2 the enemy's
  std::vector<int> EffectCamp = Read("EffectCamp");  // races affected, as Race numbers; 0 any
  std::vector<int> EffecUnitType = Read("EffecUnitType");  // unit types affected, as UnitType numbers; 0 any
  float DrutionTime = Read("DrutionTime");    // duration of the effect on a unit; 0 or less means 999 seconds
  float IntervalTime = Read("IntervalTime");  // tick interval of the effect; 0 or less means 999 seconds
  std::vector<int> Param = Read("Param");
  std::string Name = Read("Name");
  std::string Desc = Read("Desc");
  std::string FSMPath = Read("FSMPath");
};

extern Table<BuffPrototype> BuffDatas;

}  // namespace game
