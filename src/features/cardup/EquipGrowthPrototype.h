/*
 * Reads the upgrade costs of one gear level, with a separate list for heroes, towers and units.
 */
#pragma once

#include "data/CommonParam.h"

namespace game {

struct EquipGrowthPrototype : engine::Row {
  int Id = Read("id");
  std::vector<CommonParam> CostItemHero = Read("costItemHero");
  std::vector<CommonParam> CostItemTower = Read("costItemTower");
  std::vector<CommonParam> CostItemUnit = Read("costItemUnit");
};

}  // namespace game
