/*
 * Lets the player pick how many of one good to buy. InitData keeps the ids and limits the picker
 * to what MostAtOnce allows, OnCount shows contents and price for a count, and the yes button
 * passes the picked count to ShopManager::BuyItem.
 */
#include "features/shop/ShopItemNumberSelectDialog.h"

#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "features/shop/PriceTag.h"
#include "features/shop/ShopItemPrototype.h"
#include "features/shop/ShopManager.h"
#include "foundation/TransformExtensions.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "shop.pb.h"
#include "ui/CountPicker.h"
#include "ui/ItemDetails.h"

namespace game {

void ShopItemNumberSelectDialog::InitData(int groupId, int goodsId) {
  m_groupid = groupId;
  m_goodsid = goodsId;
  // The ids must be set by now, since MostAtOnce reads them.
  const int64_t most = MostAtOnce();
  const bool isThereAChoice = most > 1;
  Title->SetTerm(isThereAChoice ? "Shop/HowMany" : "Shop/Buy");
  Picker->SetRange(most);
  Picker->Host()->SetActive(isThereAChoice);
  TransformExtensions::SetLocalY(baseItem->Host(), isThereAChoice ? 166 : 76);
}

void ShopItemNumberSelectDialog::OnCount(int count) {
  const ShopItemPrototype& row = ShopItemDatas[m_goodsid];
  RewardData content = ShopManager::ContentOf(row);
  content.Count *= count;
  baseItem->SetData(content);
  Price->SetData(row, count);
}

// The smallest limit wins. From 99, a maximum of 10 with 7 bought leaves 3, and 50 owned at a
// price of 20 leaves 2. A maxbuycount of 0 sets no limit.
int64_t ShopItemNumberSelectDialog::MostAtOnce() const {
  constexpr int mostOfGold = 5, most = 99;
  const ShopItemPrototype& row = ShopItemDatas[m_goodsid];
  const game::Price price = ShopManager::PriceOf(row);
  int64_t count = row.ShopId >= 701 && row.ShopId <= 704 ? mostOfGold : most;
  const ::GoodsInfo* goods = ShopManager::Instance()->GetGoodsInfo(m_groupid, m_goodsid);
  if (goods && goods->maxbuycount() != 0)
    count = std::min<int64_t>(count, goods->maxbuycount() - goods->buycount());
  // Free goods skip this, which would divide by zero.
  if (price.Amount > 0) count = std::min(count, price.Owned() / price.Amount);
  return count;
}

void ShopItemNumberSelectDialog::OnClickYesBtn() {
  CloseDialog();
  ShopManager::Instance()->BuyItem(m_groupid, m_goodsid, Picker->Count());
}

REGISTER(ShopItemNumberSelectDialog)

}  // namespace game
