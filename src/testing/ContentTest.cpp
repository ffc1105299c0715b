/*
 * Tells whether a reward's kind and id lead to a row in the table of that kind.
 */
#include "testing/ContentTest.h"

#include "battle/sim/UnitPrototype.h"
#include "data/ItemPrototype.h"
#include "data/ResourcePrototype.h"
#include "model/EquipPrototype.h"
#include "model/TailorUnitPrototype.h"

namespace game {

bool ContentTest::Exists(int rewardType, int id) {
  switch (rewardType) {
    case 1:
      return ResourceDatas.Contains(id);
    case 2:
      return ItemDatas.Contains(id);
    case 4:
      return FindUnitPrototypeByIntBaseUnitId(id);
    case 11:
      return TailorUnitDatas.Contains(id);
    case 14:
      return EquipDatas.Contains(id);
    default:
      // Kinds without a table here pass with any id, but 0 and negative kinds fail.
      return rewardType > 0;
  }
}

}  // namespace game
