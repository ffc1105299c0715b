#include "features/parcels/PushGiftPackageDialog.h"

#include "buy.pb.h"
#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "features/parcels/PushGiftPackage.h"
#include "features/parcels/PushGiftPrototype.h"
#include "features/shop/PriceTag.h"
#include "features/shop/Recharge.h"
#include "features/shop/RechargePrototype.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "recharge.pb.h"
#include "ui/BaseItemCell.h"
#include "ui/Countdown.h"

namespace game {

static Price PriceOf(const PushGiftPrototype& gift) {
  constexpr int diamonds = 3;
  return {ERewardType::ResourceType, diamonds, gift.DiamondCost};
}

void PushGiftPackageDialog::ShowReward(int giftId) {
  m_Gift = giftId;
  GiftInfoRequest request;
  request.set_giftid(giftId);
  GiftInfoCommand.Send(request);
  const PushGiftPrototype& gift = PushGiftDatas[giftId];
  const bool isForMoney = gift.GiftPurchaseType != EGiftPurchaseType::DIAMOND_ONLY;
  const bool isForDiamonds = gift.GiftPurchaseType != EGiftPurchaseType::RECHARE_ONLY;
  BaseItemCell::ShowAll(*RewardNode, RewardManager::GetRewardDatas(
                                         isForMoney ? RechargeDatas[gift.RechargeId].Rewards : gift.Rewards));
  YesBtn->SetActive(isForMoney);
  DiamondBtn->SetActive(isForDiamonds && gift.DiamondCost > 0);
  TakeBtn->SetActive(isForDiamonds && gift.DiamondCost == 0);
  if (isForMoney) Money->SetMoney(gift.RechargeId);
  Diamonds->SetPrice(PriceOf(gift));
  TimeLeft->ShowUntil(PushGiftPackage::GetEnd(gift), engine::Bind<&PushGiftPackageDialog::CloseDialog>(this));
}

void PushGiftPackageDialog::OnClickYes() {
  StartRecharge(PushGiftDatas[m_Gift].RechargeId, {this, [this](bool isPaid) {
                                                     if (isPaid) CloseDialog();
                                                   }});
}

void PushGiftPackageDialog::OnClickDiamond() {
  if (!PriceOf(PushGiftDatas[m_Gift]).CanPay(WhenShort::OfferShop)) return;
  BuyGiftRequest request;
  request.set_giftid(m_Gift);
  DiamondBuyGiftCommand.Send(request, {this, [this](const auto&) { CloseDialog(); }});
}

REGISTER(PushGiftPackageDialog)

}  // namespace game
