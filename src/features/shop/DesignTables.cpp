#include "data/DesignTable.h"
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

DESIGN_TABLE(FirstRechargePrototypeDatas, "td_first_recharge_data", Id, Refuse)
DESIGN_TABLE(MonthCardDatas, "td_monthcard_data", ID, Refuse)
DESIGN_TABLE(PrivilegeDatas, "td_privilege_data", Id, Refuse)
DESIGN_TABLE(PushGiftConditionDatas, "td_push_gift_condition_data", Id, Refuse)
DESIGN_TABLE(PushGiftDatas, "td_push_gift_data", Id, Refuse)
DESIGN_TABLE(RechargeDatas, "td_recharge_data", Id, Refuse)
DESIGN_TABLE(ShopGroupDatas, "td_shop_group_data", Id, Refuse)
DESIGN_TABLE(ShopItemDatas, "td_merch_data", Id, Refuse)
DESIGN_TABLE(ShopListDatas, "td_shoplist_data", Id, Refuse)

std::vector<const FirstRechargePrototype*> GetFirstRechargeDataListByStage(int stage) {
  return FirstRechargePrototypeDatas.FindAll(
      [&](const FirstRechargePrototype& goal) { return goal.Stage == stage; });
}

}  // namespace game
