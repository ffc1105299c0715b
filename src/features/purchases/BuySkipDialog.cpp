/*
 * Sells handfuls of skip tokens at a price that rises with the number already bought. A
 * PurchaseOffer opens the dialog for prices in that very item and turns down others. Limit, price
 * and button style all follow from BuySkipTimes, which the command raises when its reply arrives.
 */
#include "features/purchases/BuySkipDialog.h"

#include "data/CostPrototype.h"
#include "data/SystemPrototype.h"
#include "engine/core/Class.h"
#include "engine/ui/Button.h"
#include "features/purchases/PlayerPurchases.h"
#include "features/purchases/PurchaseCommands.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/ItemDetails.h"

namespace game {

namespace {

constexpr int HANDFUL = 51;  // a row of the system table

const PurchaseOffer tokens([](const Price& price) {
  if (price.Kind != ERewardType::ItemType || price.Id != SystemPara(HANDFUL, 1)) return false;
  DialogManager::PopDialog<BuySkipDialog>();
  return true;
});

int AlreadyBought() {
  return PlayerData::Get().Record<PlayerPurchases>().BuySkipTimes;
}

Refusal WhyNotBuy() {
  // The limit comes before the price, so a player who has used it up hears of that first.
  if (CostDatas["BuySkip"].Left(AlreadyBought()) <= 0) return "Error/12";
  return Price::Rising("BuySkip", AlreadyBought()).WhyNotPay(WhenShort::OfferShop);
}

}  // namespace

void BuySkipDialog::Refresh() {
  Tokens->SetData(RewardData(SystemDatas[HANDFUL].Para));
  BuyTenCost->SetData(Price::Rising("BuySkip", AlreadyBought()));
  ApplyStyle(*Buy, WhyNotBuy().ButtonStyle("button-main"));
}

void BuySkipDialog::BuyKey() {
  // Asked again at the click; once a refusal has been told, nothing is sent.
  if (!WhyNotBuy().Tell()) BuySkipCommand.Send();
}

REGISTER(BuySkipDialog)

}  // namespace game
