/*
 * Sells extensions of the card bag. Open refuses when none are left, else gives the picker that
 * number as its limit; OnCount shows what the picked count adds and costs, and OnSure checks the
 * price before it sends the request.
 */
#include "features/bag/BuyKnapsackCountDialog.h"

#include "buy.pb.h"
#include "data/CostPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "features/heroes/HeroCommands.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "ui/CountPicker.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"

namespace game {

int BuyKnapsackCountDialog::ExtensionsLeft() {
  return CostDatas["BagSpace"].Left(PlayerData::Get().BuyCount());
}

void BuyKnapsackCountDialog::Open() {
  if (ExtensionsLeft() <= 0) return TipDialog::Refuse("Error/12");
  DialogManager::PopDialog<BuyKnapsackCountDialog>()->Picker->SetRange(ExtensionsLeft());
}

static Price PriceOf(int count) {
  return Price::Rising("BagSpace", PlayerData::Get().BuyCount(), count);
}

void BuyKnapsackCountDialog::OnCount(int count) {
  // Taking away the places for a count of 0 leaves just those that this purchase adds.
  const int places = PlayerData::BagPlaces(count) - PlayerData::BagPlaces(0);
  Question->SetParameter("Value1", std::to_string(places));
  Question->SetParameter("Value", engine::ToText(PriceOf(count).Amount, "n0"));
}

void BuyKnapsackCountDialog::OnSure() {
  // A price that can't be paid ends it here: no request goes out and the dialog stays open.
  if (PriceOf(Picker->Count()).WhyNotPay(WhenShort::OfferShop).Tell()) return;
  BuyHeroBagRequest request;
  request.set_buycount(Picker->Count());
  HeroBuyBagCommand.Send(request, {this, [this](const auto&) {
                                     CloseDialog();
                                     TipDialog::Show("Shop/BattlePrivilege/Buy");
                                   }});
}

REGISTER(BuyKnapsackCountDialog)

}  // namespace game
