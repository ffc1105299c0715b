#include "features/shop/PackageDetailDialog.h"

#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/shop/PriceTag.h"
#include "features/shop/Recharge.h"
#include "features/shop/ShopItemPrototype.h"
#include "features/shop/ShopManager.h"
#include "model/RewardData.h"
#include "shop.pb.h"
#include "ui/BaseItemCell.h"
#include "ui/TipDialog.h"

namespace game {

void PackageDetailDialog::SetData(int groupId, int goodsId) {
  m_groupid = groupId;
  m_goodsid = goodsId;
  const ShopItemPrototype& row = ShopItemDatas[goodsId];
  PackageName->SetTerm(row.NameKey);
  Picture->SetSpriteName(row.Icon);
  Price->SetData(row);
  BaseItemCell::ShowAll(*Rewards, ShopManager::ContentsOf(row));
}

void PackageDetailDialog::OnBuyClick() {
  const ::GoodsInfo* goods = ShopManager::Instance()->GetGoodsInfo(m_groupid, m_goodsid);
  if (!goods || !ShopManager::CheckCanBuy(*goods)) return TipDialog::Refuse("Error/6");
  const ShopItemPrototype& row = ShopItemDatas[m_goodsid];
  engine::Callback<> close = engine::Bind<&PackageDetailDialog::CloseDialog>(this);
  // What is paid for closes it when it arrives.
  if (row.IsForMoney()) return StartRecharge(row.MerchPara.at(0));
  ShopManager::Instance()->BuyItem(m_groupid, m_goodsid, 1, close);
}

REGISTER(PackageDetailDialog)

}  // namespace game
