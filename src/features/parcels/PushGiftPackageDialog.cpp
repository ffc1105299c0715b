/*
 * Fills the parcel window for one gift and starts its purchase. ShowReward has to come first: it
 * keeps the gift id that both click handlers look up, then sets contents, buttons, prices, picture
 * and countdown from the tables. The worth and the crossed-out price come from WorthContent
 * together with the diamond cost or the platform's price. The window closes when the countdown
 * ends, when money has been paid, or when the diamond purchase is answered.
 */
#include "features/parcels/PushGiftPackageDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "buy.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/parcels/PushGiftPackage.h"
#include "features/parcels/PushGiftPrototype.h"
#include "features/shop/PriceTag.h"
#include "features/shop/Recharge.h"
#include "features/shop/RechargePrototype.h"
#include "foundation/NumberTexts.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "platform/PlatformManager.h"
#include "recharge.pb.h"
#include "ui/BaseItemCell.h"
#include "ui/Countdown.h"
#include "ui/UnitPreview.h"

namespace game {

static Price PriceOf(const PushGiftPrototype& gift) {
  return {PlayerDataKey::Diamond, gift.DiamondCost};
}

// Just below a round number, as shops write it.
static std::string ListPriceText(float price) {
  using engine::RoundToInt, engine::RoundToLong;
  // Rounded to the nearest ten, from which the branches below take a little off: 133 becomes
  // 129.99, 1,234 becomes 1,229.90 and 15,678 becomes 15,679. Below 100 the price is rounded to a
  // whole number instead, so 6.65 gives 6.99.
  const float tens = static_cast<float>(RoundToInt(price / 10)) * 10;
  // The bounds must be tested from the largest down, because a large price passes the smaller ones
  // too.
  if (price >= 10'000'000) return HandleCountNum(RoundToLong(price / 1000) * 1000, 2, false);
  if (price >= 10'000) return engine::ToText(RoundToInt(tens - 1), "n0");
  if (price >= 1'000) return engine::ToText(tens - 0.1f, "n2");
  if (price >= 100) return engine::ToText(tens - 0.01f, "n2");
  return engine::ToText(static_cast<float>(RoundToInt(price)) - 0.01f, "n2");
}

// What the contents cost by the piece; empty when that isn't known, or not more, or all is free.
static std::string ListPriceOf(const PushGiftPrototype& gift) {
  constexpr int whole = 1000;
  const float times = static_cast<float>(gift.WorthContent) / whole;
  // 1000 means worth exactly its price, which leaves nothing to cross out. With 1330, a cost of 45
  // diamonds gives 59.85 and is shown as 60.
  if (gift.WorthContent <= whole) return "";
  if (gift.GiftPurchaseType == EGiftPurchaseType::DIAMOND_ONLY)
    return gift.DiamondCost == 0 ? "" : engine::ToText(static_cast<float>(gift.DiamondCost) * times, "n0");
  // Without a number in the platform's price there is nothing to multiply, and the old price stays
  // away.
  const auto price = engine::FindNumber<float>(PlatformManager::CurPlatform()->GetPrice(gift.RechargeId));
  if (!price) return "";
  return MoneyText(PlatformManager::GetRechargeCurrencyCode(gift.RechargeId), ListPriceText(*price * times));
}

void PushGiftPackageDialog::ShowWorth(const PushGiftPrototype& gift) const {
  const std::string listPrice = ListPriceOf(gift);
  // The parent of the worth text is switched, so what surrounds the text goes with it.
  for (engine::SceneObject* part : {Worth->Host()->Parent(), OriginalPrice->Host()})
    part->SetActive(!listPrice.empty());
  Worth->SetParameter("A1", engine::ToText(gift.WorthContent / 1000.0, "0%"));
  OriginalPrice->SetText(listPrice);
  constexpr float beyondText = 12;
  // Measured after SetText, since the line must fit the new price and not the one before.
  Line->SetWidth(OriginalPrice->PrintedSize().x + beyondText);
}

void PushGiftPackageDialog::ShowPicture(const PushGiftPrototype& gift) const {
  enum { Drawing = 1, Figure };
  // Null also when the table names a unit that doesn't exist; the carrier then stays in view.
  const UnitPrototype* unit = gift.IconOrAnim == Figure ? Units.Find(gift.MatPath) : nullptr;
  Icon->SetSpriteName(gift.IconOrAnim == Drawing ? gift.MatPath : "");
  Carrier->SetActive(!unit);
  AnimRoot->SetActive(unit);
  if (unit) AddUnitPreview(AnimRoot, *unit);
}

void PushGiftPackageDialog::ShowReward(int giftId) {
  m_Gift = giftId;
  GiftInfoRequest request;
  request.set_giftid(giftId);
  // The window doesn't wait for an answer; what follows comes from the local tables.
  GiftInfoCommand.Send(request);
  const PushGiftPrototype& gift = PushGiftDatas[giftId];
  const bool isForMoney = gift.GiftPurchaseType != EGiftPurchaseType::DIAMOND_ONLY;
  const bool isForDiamonds = gift.GiftPurchaseType != EGiftPurchaseType::RECHARE_ONLY;
  // A gift that can be bought for money holds what its product holds; its own reward list counts
  // for diamond-only gifts.
  BaseItemCell::ShowAll(*RewardNode, RewardManager::GetRewardDatas(
                                         isForMoney ? RechargeDatas[gift.RechargeId].Rewards : gift.Rewards));
  // A gift for both kinds of payment that costs 30 diamonds shows two buttons; a diamond-only gift
  // that costs 0 shows just TakeBtn.
  YesBtn->SetActive(isForMoney);
  DiamondBtn->SetActive(isForDiamonds && gift.DiamondCost > 0);
  TakeBtn->SetActive(isForDiamonds && gift.DiamondCost == 0);
  if (isForMoney) Money->SetMoney(gift.RechargeId);
  Diamonds->SetPrice(PriceOf(gift));
  ShowWorth(gift);
  ShowPicture(gift);
  TimeLeft->ShowUntil(PushGiftPackage::GetEnd(gift), engine::Bind<&PushGiftPackageDialog::CloseDialog>(this));
}

void PushGiftPackageDialog::OnClickYes() {
  StartRecharge(PushGiftDatas[m_Gift].RechargeId, {this, [this](bool isPaid) {
                                                     // A purchase that isn't paid leaves the window open,
                                                     // so the player can try again.
                                                     if (isPaid) CloseDialog();
                                                   }});
}

void PushGiftPackageDialog::OnClickDiamond() {
  // When the price can't be paid, the player is told why and no request goes out.
  if (PriceOf(PushGiftDatas[m_Gift]).WhyNotPay(WhenShort::OfferShop).Tell()) return;
  BuyGiftRequest request;
  request.set_giftid(m_Gift);
  DiamondBuyGiftCommand.Send(request, {this, [this](const auto&) { CloseDialog(); }});
}

REGISTER(PushGiftPackageDialog)

}  // namespace game
