/*
 * Holds the growth rows by level; level 0 finds row 1, level 35 row 30.
 */
#include "data/DesignTable.h"
#include "features/gear/EquipGrowthPrototype.h"

namespace game {

DESIGN_TABLE(EquipGrowthDatas, "td_equip_growth_data", Id, Replace)

const EquipGrowthPrototype* GetEquipGrowthPrototype(int level) {
  return EquipGrowthDatas.Find(std::clamp(level, 1, 30));
}

}  // namespace game
