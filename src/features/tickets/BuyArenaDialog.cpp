#include "features/tickets/BuyArenaDialog.h"

#include "buy.pb.h"
#include "data/CostPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "features/tickets/PlayerPurchases.h"
#include "features/tickets/PurchaseCommands.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "ui/CountPicker.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

const PurchaseOffer tickets([](const Price& price) {
  if (!price.IsIn(PlayerDataKey::ArenaTicket)) return false;
  BuyArenaDialog::Open();
  return true;
});

int AlreadyBought() {
  return PlayerData::Get().Record<PlayerPurchases>().BuyArenaTicketTimers;
}

Price PriceOf(int count) {
  return Price::Rising("ArenaTicket", AlreadyBought(), count);
}

}  // namespace

void BuyArenaDialog::Open() {
  const int left = CostDatas["ArenaTicket"].Left(AlreadyBought());
  if (left <= 0) return TipDialog::Refuse("Error/12");
  DialogManager::PopDialog<BuyArenaDialog>()->Picker->SetRange(left);
}

void BuyArenaDialog::OnCount(int count) {
  Question->SetParameter("Value1", std::to_string(count));
  Question->SetParameter("Value", engine::ToText(PriceOf(count).Amount, "n0"));
}

void BuyArenaDialog::OnSure() {
  if (PriceOf(Picker->Count()).WhyNotPay(WhenShort::OfferShop).Tell()) return;
  BuyArenaTicketRequest request;
  request.set_buycount(Picker->Count());
  BuyArenaTicketCommand.Send(request, {this, [this](const auto&) { CloseDialog(); }});
}

REGISTER(BuyArenaDialog)

}  // namespace game
