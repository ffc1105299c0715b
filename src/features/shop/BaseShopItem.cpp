#include "features/shop/BaseShopItem.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/shop/ShopItemPrototype.h"
#include "features/shop/ShopManager.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "platform/PlatformManager.h"
#include "shop.pb.h"
#include "ui/BaseItemCell.h"

namespace game {

namespace {

std::string MoneyPrice(int rechargeId) {
  return PlatformManager::GetRechargeCurrencyCode(rechargeId) + PlatformManager::GetRechargePrice(rechargeId);
}

}  // namespace

void BaseShopItem::SetData(const ::GoodsInfo& goods, int groupId) {
  m_goodsid = goods.goodsid();
  m_groupid = groupId;
  const ShopItemPrototype& row = ShopItemDatas[m_goodsid];
  NameText->SetTerm(row.NameKey);
  MainIcon->SetSpriteName(row.Icon);
  const RewardData content = ShopManager::ContentOf(row);
  BgIcon->SetSpriteName(BaseItemCell::FrameOf(content));
  CountText->SetText(content.Count > 1 ? engine::Format("{0:n0}", content.Count) : "");
  MaskObj->SetActive(ShopManager::IsSoldOut(goods));
  Limit->SetActive(goods.maxbuycount() != 0);
  LimitText->SetText(engine::Format("{0} / {1}", goods.buycount(), goods.maxbuycount()));

  ShowPrice(row);
}

void BaseShopItem::ShowPrice(const ShopItemPrototype& row) {
  const Price price = row.IsForMoney() ? Price() : Price(row.MerchPrice);
  std::string icon = price.Amount == 0 ? "" : price.Icon();
  if (row.isAdBuy != 0) icon = "icon-crier";  // who cries the adverts out
  PriceIcon->SetSpriteName(icon);
  PriceText->SetText(row.IsForMoney() ? MoneyPrice(row.MerchPara.at(0))
                                      : engine::Format("{0:n0}", price.Amount));
  PriceText->Get<engine::Localizer>()->SetTerm(price.Amount == 0 && !row.IsForMoney() ? "FreeOpen" : "");
  // Without an icon the text has the whole tag.
  PriceText->SetWidth(icon.empty() ? 130 : 80);
  PriceText->Host()->SetLocalPosition({icon.empty() ? 14 : 42, -110, 0});
}

void BaseShopItem::OnClick() {
  ShopManager::Instance()->OnClickItem(m_groupid, m_goodsid);
}

REGISTER(BaseShopItem)

}  // namespace game
