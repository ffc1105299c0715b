/*
 * Fills one cell of the shop from the server's goods and their design row. SetData keeps both ids
 * and then draws the parts, which look the row up again through m_goodsInfo. The same class serves
 * two templates, and the one with a SpecialRewards grid lists its contents instead of a single
 * thing. WaitsUntil decides both whether the countdown is shown and whether the extra text has to
 * give way to it.
 */
#include "features/shop/BaseShopItem.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/shop/PlayerRecharges.h"
#include "features/shop/PriceTag.h"
#include "features/shop/ShopGroupPrototype.h"
#include "features/shop/ShopItemPrototype.h"
#include "features/shop/ShopManager.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "model/Refusal.h"
#include "model/RewardData.h"
#include "platform/PlayerAdverts.h"
#include "shop.pb.h"
#include "ui/BaseItemCell.h"
#include "ui/Countdown.h"

namespace game {

void BaseShopItem::SetData(const ::GoodsInfo& goods, int groupId) {
  // Kept before anything is drawn, because ShowContent, ShowExtra and WaitsUntil read them.
  m_goodsInfo = goods;
  m_groupid = groupId;
  const ShopItemPrototype& row = ShopItemDatas[goods.goodsid()];
  NameText->SetTerm(row.NameKey);
  MainIcon->SetSpriteName(row.Icon);
  MaskObj->SetActive(bool(ShopManager::WhyNotOffered(&goods)));
  // A maximum of 0 means that there is no limit, so the "0 / 0" written below stays hidden.
  Limit->SetActive(goods.maxbuycount() != 0);
  LimitText->SetText(engine::Format("{0} / {1}", goods.buycount(), goods.maxbuycount()));
  Price->SetData(row);
  if (SpecialRewards)
    BaseItemCell::ShowAll(*SpecialRewards, ShopManager::ContentsOf(row));
  else
    ShowContent();
  ShowExtra();
  ShowWhetherFree();
}

int BaseShopItem::GoodsId() const {
  return m_goodsInfo->goodsid();
}

void BaseShopItem::ShowContent() {
  const ShopItemPrototype& row = ShopItemDatas[m_goodsInfo->goodsid()];
  const RewardData content = ShopManager::ContentOf(row);
  BgIcon->SetSpriteName(BaseItemCell::FrameOf(content));
  FirstObj->SetActive(PlayerRecharges::IsTwice(row));
  CountText->SetText(content.Count > 1 ? engine::Format("{0:n0}", content.Count) : "");
}

void BaseShopItem::ShowExtra() {
  const ShopItemPrototype& row = ShopItemDatas[m_goodsInfo->goodsid()];
  const std::optional<int> untilFree = ShopManager::FreeNeedCount(row.Id);
  // Sold out goods, or an advert that is cooling down, show the countdown, and the extra text
  // makes room for it.
  const bool isCovered = WaitsUntil() > 0;  // by the time that is left
  const bool hasExtra = !isCovered && (untilFree || !row.ExtraDes.empty());
  ExtraText->Host()->SetActive(hasExtra);
  MainIcon->Host()->SetLocalScale(engine::Vector3(hasExtra ? 0.78f : 1));  // there is room above it
  if (untilFree) {
    // With 0 left it is free now; otherwise the text tells how many are still needed.
    ExtraText->SetTerm(*untilFree == 0 ? "UI/DrawCardDes/tips4" : "UI/DrawCardDes/tips3");
    ExtraText->SetParameter("Value", std::to_string(*untilFree));
  } else {
    ExtraText->SetTerm("");
    ExtraText->Get<engine::ui::Label>()->SetText("+" + engine::Language::Text(row.ExtraDes));
  }
}

void BaseShopItem::ShowWhetherFree() {
  const int64_t waitsUntil = WaitsUntil();
  RedPointTip->SetActive(ShopManager::IsForNothing(*m_goodsInfo));
  CoolDown->SetActive(waitsUntil > 0);
  // The countdown calls this method again, which then works out anew what to show.
  if (waitsUntil > 0) CDTimeLb->ShowUntil(waitsUntil, engine::Bind<&BaseShopItem::ShowWhetherFree>(this));
}

int64_t BaseShopItem::WaitsUntil() const {
  const ShopItemPrototype& row = ShopItemDatas[m_goodsInfo->goodsid()];
  // What can still be bought waits for its advert at most; what is sold out waits for new goods. 0
  // means that there is nothing to wait for.
  if (!ShopManager::IsSoldOut(*m_goodsInfo))
    return PlayerData::Get().Record<PlayerAdverts>().GetCoolDownEnd(row.isAdBuy);
  const int days = DaysUntilAnew(row, ShopGroupDatas[m_groupid]);
  return days > 0 ? NextGoods(days, TimeUtils::GetServerTimeMS()) : 0;
}

void BaseShopItem::OnClick() {
  ShopManager::Instance()->OnClickItem(m_groupid, m_goodsInfo->goodsid());
}

REGISTER(BaseShopItem)

}  // namespace game
