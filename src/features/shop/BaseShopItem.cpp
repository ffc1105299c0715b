#include "features/shop/BaseShopItem.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/shop/ShopItemPrototype.h"
#include "features/shop/ShopManager.h"
#include "model/RewardData.h"
#include "platform/PlatformManager.h"
#include "shop.pb.h"

namespace game {

void BaseShopItem::SetData(const ::GoodsInfo& goods, int groupId) {
  m_goodsid = goods.goodsid();
  m_groupid = groupId;
  const ShopItemPrototype& row = ShopItemDatas[m_goodsid];
  NameText->SetTerm(row.NameKey);
  MainIcon->SetSpriteName(row.Icon);
  int64_t count = ShopManager::ContentOf(row).Count;
  CountText->SetText(count > 1 ? engine::Format("{0:n0}", count) : "");
  MaskObj->SetActive(ShopManager::IsSoldOut(goods));
  Limit->SetActive(goods.maxbuycount() != 0);
  LimitText->SetText(engine::Format("{0} / {1}", goods.buycount(), goods.maxbuycount()));

  ShowPrice(row);
}

void BaseShopItem::ShowPrice(const ShopItemPrototype& row) {
  if (row.IsForMoney()) {
    int product = row.MerchPara.at(0);
    PriceIcon->SetSpriteName("");
    PriceText->SetText(PlatformManager::GetRechargeCurrencyCode(product) +
                       PlatformManager::GetRechargePrice(product));
    return PriceText->Get<engine::Localizer>()->SetTerm("");
  }
  RewardData price(row.MerchPrice);
  bool isFree = price.Count == 0;
  // The town crier has the adverts.
  PriceIcon->SetSpriteName(row.isAdBuy != 0 ? "icon-crier" : isFree ? "" : price.Icon);
  PriceText->SetText(engine::Format("{0:n0}", price.Count));
  PriceText->Get<engine::Localizer>()->SetTerm(isFree ? "FreeOpen" : "");
}

void BaseShopItem::OnClick() {
  ShopManager::Instance()->OnClickItem(m_groupid, m_goodsid);
}

REGISTER(BaseShopItem)

}  // namespace game
