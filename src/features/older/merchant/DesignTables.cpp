/*
 * Defines the tables of the merchant's goods and of his shelves, both keyed by their rows' Id.
 */
#include "data/DesignTable.h"
#include "features/older/merchant/MerchantItemPrototype.h"
#include "features/older/merchant/MerchantSlotPrototype.h"

namespace game {

OLD_DESIGN_TABLE(MerchantItems, "qm_merchant_data", "Merchant", Id, Refuse)
OLD_DESIGN_TABLE(MerchantSlots, "qm_merchant_slot_data", "MerchantSlot", Id, Append)

}  // namespace game
