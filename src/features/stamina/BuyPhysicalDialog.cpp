#include "features/stamina/BuyPhysicalDialog.h"

#include "data/SystemPrototype.h"
#include "engine/core/Class.h"
#include "features/purchases/PlayerPurchases.h"
#include "features/purchases/PurchaseCommands.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "platform/ADBtnItem.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/ItemDetails.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

constexpr int ADVERT = 12;

const PurchaseOffer stamina([](const Price& price) {
  if (price.Kind != ERewardType::ResourceType || price.Id != static_cast<int>(PlayerDataKey::Physical))
    return false;
  DialogManager::PopDialog<BuyPhysicalDialog>();
  return true;
});

Price PriceNow() {
  return Price::Rising("BuyStamina", PlayerData::Get().Record<PlayerPurchases>().BuyPhySicalTimes);
}

// Whether there is no room for more; then the player is told.
bool IsFull() {
  const PlayerData& player = PlayerData::Get();
  if (player.GetAmount(PlayerDataKey::Physical) < player.MaxPhysical()) return false;
  TipDialog::Refuse("Error/107");
  return true;
}

}  // namespace

void BuyPhysicalDialog::Refresh() {
  constexpr int ofAPurchase = 11;  // a row of the system table
  Stamina->SetData(RewardData(ERewardType::ResourceType, static_cast<int>(PlayerDataKey::Physical),
                              SystemPara(ofAPurchase)));
  CostNum->SetData(PriceNow());
  WatchButton->SetData(ADVERT);
}

void BuyPhysicalDialog::BuyButtonClick() {
  if (!IsFull() && PriceNow().CanPay(WhenShort::OfferShop)) BuyPhysicalCmd.Send();
}

void BuyPhysicalDialog::WatchButtonClick() {
  if (!IsFull()) WatchButton->OnADBtnClick();
}

REGISTER(BuyPhysicalDialog)

}  // namespace game
