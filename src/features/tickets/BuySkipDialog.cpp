/*
 * Sells ferry tokens at a price that rises with the purchases already counted. Refresh and BuyKey
 * both ask WhyNotBuy, so the look of the button and the answer to a press follow the same test.
 * The offer registered at load opens the dialog when a price asks for these tokens.
 */
#include "features/tickets/BuySkipDialog.h"

#include "data/CostPrototype.h"
#include "engine/core/Class.h"
#include "engine/ui/Button.h"
#include "features/tickets/PlayerPurchases.h"
#include "features/tickets/PurchaseCommands.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/ItemDetails.h"

namespace game {

namespace {

const PurchaseOffer tokens([](const Price& price) {
  if (price.Kind != ERewardType::ItemType || price.Id != RewardData(FerryTokensOnSale()).RewardId)
    return false;
  DialogManager::PopDialog<BuySkipDialog>();
  return true;
});

int AlreadyBought() {
  return PlayerData::Get().Record<PlayerPurchases>().BuySkipTimes;
}

Refusal WhyNotBuy() {
  // Tested before the price, so a player with no purchases left gets this refusal whatever the
  // next one would cost.
  if (CostDatas["BuySkip"].Left(AlreadyBought()) <= 0) return "Error/12";
  return Price::Rising("BuySkip", AlreadyBought()).WhyNotPay(WhenShort::OfferShop);
}

}  // namespace

void BuySkipDialog::Refresh() {
  Tokens->SetData(RewardData(FerryTokensOnSale()));
  BuyTenCost->SetData(Price::Rising("BuySkip", AlreadyBought()));
  ApplyStyle(*Buy, WhyNotBuy().ButtonStyle("button-main"));
}

void BuySkipDialog::BuyKey() {
  if (!WhyNotBuy().Tell()) BuySkipCommand.Send();
}

REGISTER(BuySkipDialog)

}  // namespace game
