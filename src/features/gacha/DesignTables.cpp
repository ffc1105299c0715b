/*
 * Defines the gacha tables, each with its data name, its key member and a policy word: Refuse,
 * Replace or Append. The policies differ from table to table, so a new line should not just copy
 * its neighbour's. One lookup goes by two columns instead of the key.
 */
#include "data/DesignTable.h"
#include "features/gacha/CardRewardPrototype.h"
#include "features/gacha/ChestPrototype.h"
#include "features/gacha/DrawCardPrototype.h"
#include "features/gacha/MerchantItemPrototype.h"
#include "features/gacha/MerchantSlotPrototype.h"
#include "features/gacha/TurntableLevelPrototype.h"
#include "features/gacha/TurntablePrototype.h"
#include "features/gacha/TurntableRewardPrototype.h"

namespace game {

DESIGN_TABLE(CardRewardDatas, "td_card_reward_data", Id, Refuse)
OLD_DESIGN_TABLE(Chests, "qm_chest_data", "Chests", Id, Replace)
DESIGN_TABLE(DrawCardDatas, "td_drawcard_data", Id, Refuse)
OLD_DESIGN_TABLE(MerchantItems, "qm_merchant_data", "Merchant", Id, Refuse)
OLD_DESIGN_TABLE(MerchantSlots, "qm_merchant_slot_data", "MerchantSlot", Id, Append)
DESIGN_TABLE(TurntableLevelPrototypeDatas, "td_turntable_level_data", Id, Refuse)
DESIGN_TABLE(TurntablePrototypeDatas, "td_turntable_data", Id, Refuse)
DESIGN_TABLE(TurntableRewardPrototypeDatas, "td_turntable_reward_data", Id, Refuse)

const TurntableLevelPrototype* GetTurntableLevelPrototypeByTypeAndLevel(int type, int level) {
  // The type is compared with TowerId, not with TurntableId or Id, and the first row that matches
  // wins.
  return TurntableLevelPrototypeDatas.FindFirst(
      [&](const TurntableLevelPrototype& row) { return row.TowerId == type && row.Level == level; });
}

}  // namespace game
