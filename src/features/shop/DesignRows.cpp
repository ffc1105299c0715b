/*
 * Ties each row type of the shop to the member that is its key, one line for each type.
 */
#include "data/RowClass.h"
#include "features/shop/FirstRechargePrototype.h"
#include "features/shop/MonthCardPrototype.h"
#include "features/shop/PrivilegePrototype.h"
#include "features/shop/PushGiftConditionPrototype.h"
#include "features/shop/PushGiftPrototype.h"
#include "features/shop/RechargePrototype.h"
#include "features/shop/ShopGroupPrototype.h"
#include "features/shop/ShopItemPrototype.h"
#include "features/shop/ShopListPrototype.h"

namespace game {

// The second name must be spelled as the struct spells its member: MonthCardPrototype has ID where
// the others have Id.
DESIGN_ROW(FirstRechargePrototype, Id)
DESIGN_ROW(MonthCardPrototype, ID)
DESIGN_ROW(PrivilegePrototype, Id)
DESIGN_ROW(PushGiftConditionPrototype, Id)
DESIGN_ROW(PushGiftPrototype, Id)
DESIGN_ROW(RechargePrototype, Id)
DESIGN_ROW(ShopGroupPrototype, Id)
DESIGN_ROW(ShopItemPrototype, Id)
DESIGN_ROW(ShopListPrototype, Id)

}  // namespace game
