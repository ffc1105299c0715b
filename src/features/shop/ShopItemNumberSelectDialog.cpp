#include "features/shop/ShopItemNumberSelectDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/shop/ShopItemPrototype.h"
#include "features/shop/ShopManager.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "shop.pb.h"
#include "ui/BaseItemCell.h"

namespace game {

void ShopItemNumberSelectDialog::InitData(int groupId, int goodsId) {
  m_groupid = groupId;
  m_goodsid = goodsId;
  SetCount(1);
}

void ShopItemNumberSelectDialog::SetCount(int count) {
  m_Count = count;
  const ShopItemPrototype& row = ShopItemDatas[m_goodsid];
  RewardData content = ShopManager::ContentOf(row), price(row.MerchPrice);
  content.Count *= count;
  baseItem->SetData(content);
  MainCountLb->SetText(std::to_string(count));
  PriceIcon->SetSpriteName(price.Icon);
  PriceLb->SetText(engine::Format("{0:n0}", price.Count * count));
}

int ShopItemNumberSelectDialog::TrySetCount(int count) const {
  const auto& price = ShopItemDatas[m_goodsid].MerchPrice;
  const ::GoodsInfo* goods = ShopManager::Instance()->GetGoodsInfo(m_groupid, m_goodsid);
  if (goods && goods->maxbuycount() != 0) count = std::min(count, goods->maxbuycount() - goods->buycount());
  if (price.size() == 3 && price[2] > 0) {
    int64_t affordable = PlayerData::Get().GetConsumeResourceCount(price) / price[2];
    count = static_cast<int>(std::min<int64_t>(count, affordable));
  }
  return std::max(count, 1);
}

void ShopItemNumberSelectDialog::OnClickMaxBtn() {
  constexpr int mostOfGold = 5, most = 99;
  int list = ShopItemDatas[m_goodsid].ShopId;
  SetCount(TrySetCount(list >= 701 && list <= 704 ? mostOfGold : most));
}

void ShopItemNumberSelectDialog::OnClickYesBtn() {
  CloseDialog();
  ShopManager::Instance()->BuyItem(m_groupid, m_goodsid, m_Count);
}

REGISTER(ShopItemNumberSelectDialog)

}  // namespace game
