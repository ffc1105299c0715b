/*
 * Defines four of the shop's tables, each with the name of its data and its key; ShopItemDatas is
 * read from "td_merch_data".
 */
#include "data/DesignTable.h"
#include "features/shop/RechargePrototype.h"
#include "features/shop/ShopGroupPrototype.h"
#include "features/shop/ShopItemPrototype.h"
#include "features/shop/ShopListPrototype.h"

namespace game {

DESIGN_TABLE(RechargeDatas, "td_recharge_data", Id, Refuse)
DESIGN_TABLE(ShopGroupDatas, "td_shop_group_data", Id, Refuse)
DESIGN_TABLE(ShopItemDatas, "td_merch_data", Id, Refuse)
DESIGN_TABLE(ShopListDatas, "td_shoplist_data", Id, Refuse)

}  // namespace game
