#include "features/shop/ShopItemPreviewDialog.h"

#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "features/shop/PriceTag.h"
#include "features/shop/ShopItemPrototype.h"
#include "features/shop/ShopManager.h"
#include "model/RewardData.h"
#include "shop.pb.h"
#include "ui/ItemDetails.h"

namespace game {

void ShopItemPreviewDialog::SetData(int groupId, int goodsId) {
  m_groupid = groupId;
  m_goodsid = goodsId;
  const ShopItemPrototype& row = ShopItemDatas[goodsId];
  ItemName->SetTerm(row.NameKey);
  Reward->SetData(ShopManager::ContentOf(row));
  Price->SetData(row);
}

void ShopItemPreviewDialog::Refresh() {
  const ::GoodsInfo* goods = ShopManager::Instance()->GetGoodsInfo(m_groupid, m_goodsid);
  const bool isOffered = goods && ShopManager::CheckCanBuy(*goods);
  ButtonDes->SetTerm(isOffered ? "Shop/Buy" : "UI/Shop/AlreadyBought");
  ApplyStyle(*YesBtn->Get<engine::ui::Button>(), isOffered ? "button-main" : "button-not-yet");
  Price->Host()->Parent()->SetActive(isOffered);
}

void ShopItemPreviewDialog::OnBuyClick() {
  ShopManager::Instance()->BuyOne(m_groupid, m_goodsid,
                                  engine::Bind<&ShopItemPreviewDialog::CloseDialog>(this));
}

REGISTER(ShopItemPreviewDialog)

}  // namespace game
