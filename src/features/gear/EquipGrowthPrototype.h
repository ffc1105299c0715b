/*
 * Declares the table of growth costs, one row for a level, with separate lists for heroes, towers
 * and units.
 */
#pragma once

#include "data/CommonParam.h"
#include "data/Table.h"

namespace game {

struct EquipGrowthPrototype : engine::Row {
  int Id = Read("id");
  std::vector<CommonParam> CostItemHero = Read("costItemHero");
  std::vector<CommonParam> CostItemTower = Read("costItemTower");
  std::vector<CommonParam> CostItemUnit = Read("costItemUnit");
};

// Look rows up through the function below, which limits the level first.
extern Table<EquipGrowthPrototype> EquipGrowthDatas;

// Levels below 1 and above 30 are those.
const EquipGrowthPrototype* GetEquipGrowthPrototype(int level);

}  // namespace game
