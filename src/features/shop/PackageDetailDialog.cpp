/*
 * Shows what a package holds and what it costs, and passes the purchase on to the shop's manager.
 * SetData has to come before a click, since OnBuyClick sends the two ids it kept. The dialog
 * closes through the callback and not at the click itself.
 */
#include "features/shop/PackageDetailDialog.h"

#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/shop/PriceTag.h"
#include "features/shop/ShopItemPrototype.h"
#include "features/shop/ShopManager.h"
#include "model/RewardData.h"
#include "ui/BaseItemCell.h"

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
  // What is paid for closes it when it arrives.
  ShopManager::Instance()->BuyOne(m_groupid, m_goodsid,
                                  engine::Bind<&PackageDetailDialog::CloseDialog>(this));
}

REGISTER(PackageDetailDialog)

}  // namespace game
