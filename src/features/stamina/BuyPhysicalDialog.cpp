/*
 * Sells stamina and offers itself when a price is in stamina. Refresh styles the buttons by the
 * same refusals that a click then tells, but whether the player can pay is looked at only when he
 * clicks.
 */
#include "features/stamina/BuyPhysicalDialog.h"

#include "engine/core/Class.h"
#include "engine/ui/Button.h"
#include "features/tickets/PlayerPurchases.h"
#include "features/tickets/PurchaseCommands.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "platform/ADBtnItem.h"
#include "platform/ADManager.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/ItemDetails.h"

namespace game {

namespace {

constexpr int ADVERT = 12;

const PurchaseOffer stamina([](const Price& price) {
  if (!price.IsIn(PlayerDataKey::Physical)) return false;
  DialogManager::PopDialog<BuyPhysicalDialog>();
  return true;
});

// Reads the number of purchases afresh at each call, so the next Refresh after a purchase shows
// the next price.
Price PriceNow() {
  return Price::Rising("BuyStamina", PlayerData::Get().Record<PlayerPurchases>().BuyPhySicalTimes);
}

// At 99 of 100 buying is still open; at 100 it is refused.
Refusal WhyNoMore() {
  const PlayerData& player = PlayerData::Get();
  return player.GetAmount(PlayerDataKey::Physical) < player.MaxPhysical() ? "" : "Error/107";
}

Refusal WhyNotWatch() {
  const Refusal noMore = WhyNoMore();
  return noMore ? noMore : ADManager::WhyNotWatch(ADVERT);
}

}  // namespace

void BuyPhysicalDialog::Refresh() {
  Stamina->SetData(RewardData(StaminaOnSale()));
  CostNum->SetData(PriceNow());
  WatchButton->SetData(ADVERT);
  ApplyStyle(*Buy, WhyNoMore().ButtonStyle("button-main"));
  ApplyStyle(*WatchButton->Get<engine::ui::Button>(), WhyNotWatch().ButtonStyle("button-normal"));
}

void BuyPhysicalDialog::BuyButtonClick() {
  // Full stamina is told first, so nobody without room is sent to the shop.
  if (WhyNoMore().Tell() || PriceNow().WhyNotPay(WhenShort::OfferShop).Tell()) return;
  BuyPhysicalCmd.Send();
}

void BuyPhysicalDialog::WatchButtonClick() {
  if (!WhyNotWatch().Tell()) WatchButton->OnAsk();
}

REGISTER(BuyPhysicalDialog)

}  // namespace game
