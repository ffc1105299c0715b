/*
 * Shows one good with its contents and price, and buys one of it. SetData keeps the ids and fills
 * in what comes from the table; Refresh looks up the offer again and sets the button to match.
 */
#include "features/shop/ShopItemPreviewDialog.h"

#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "features/shop/PriceTag.h"
#include "features/shop/ShopItemPrototype.h"
#include "features/shop/ShopManager.h"
#include "model/Refusal.h"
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
  // Goods that have left the shelf give null here, which counts as a refusal, so they read as
  // already bought too.
  const Refusal whyNot =
      ShopManager::WhyNotOffered(ShopManager::Instance()->GetGoodsInfo(m_groupid, m_goodsid));
  ButtonDes->SetTerm(whyNot ? "UI/Shop/AlreadyBought" : "Shop/Buy");
  ApplyStyle(*YesBtn->Get<engine::ui::Button>(), whyNot.ButtonStyle("button-main"));
  Price->Host()->Parent()->SetActive(!whyNot);
}

void ShopItemPreviewDialog::OnBuyClick() {
  // Closes after a completed purchase; for money or an advert BuyOne drops the callback.
  ShopManager::Instance()->BuyOne(m_groupid, m_goodsid,
                                  engine::Bind<&ShopItemPreviewDialog::CloseDialog>(this));
}

REGISTER(ShopItemPreviewDialog)

}  // namespace game
