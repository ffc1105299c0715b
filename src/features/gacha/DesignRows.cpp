/*
 * Ties each row type of the gacha tables to the member that serves as its key, which is Id for all
 * of them. A row type that gets a table in this feature has its key named here too.
 */
#include "data/RowClass.h"
#include "features/gacha/CardRewardPrototype.h"
#include "features/gacha/ChestPrototype.h"
#include "features/gacha/DrawCardPrototype.h"
#include "features/gacha/MerchantItemPrototype.h"
#include "features/gacha/MerchantSlotPrototype.h"
#include "features/gacha/TurntableLevelPrototype.h"
#include "features/gacha/TurntablePrototype.h"
#include "features/gacha/TurntableRewardPrototype.h"

namespace game {

DESIGN_ROW(CardRewardPrototype, Id)
DESIGN_ROW(ChestPrototype, Id)
DESIGN_ROW(DrawCardPrototype, Id)
DESIGN_ROW(MerchantItemPrototype, Id)
DESIGN_ROW(MerchantSlotPrototype, Id)
DESIGN_ROW(TurntableLevelPrototype, Id)
DESIGN_ROW(TurntablePrototype, Id)
DESIGN_ROW(TurntableRewardPrototype, Id)

}  // namespace game
